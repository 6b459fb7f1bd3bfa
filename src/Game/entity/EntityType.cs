namespace MORV.EntityExt;

/// <summary>
/// The type of an entity. Tables and server use the same numbers; in masks each type has the bit "1 &lt;&lt; type".
/// </summary>
[ForScripts]
public enum EntityType
{
    All = -1,
    None = 0,

    /// <summary>The hero of this client's player.</summary>
    Role = 1,
    Player = 2,
    Pet = 3,
    CityNpc = 4,
    StageNpc = 5,
    StageGuide = 6,
    Monster = 7,

    /// <summary>A buff that lies on the ground for a player to pick up.</summary>
    Buff = 8,
    Drop = 9,
    StageTrigger = 10,
    Trap = 11,
    Breakable = 12,
    Bomb = 13,
    BlockWall = 14,
    Portal = 15,
    SkillShow = 16,
    FashionShow = 17,
    PlayerMirror = 18,
    RoleMirror = 19,

    /// <summary>A fighter from a player's record that this client moves, such as a pet in a fight.</summary>
    Robot = 20,
    Tower = 21,
    UIModel = 22,
    StoryRole = 24,

    /// <summary>An area that gives its buffs to the entities in it.</summary>
    SceneBuff = 25,
    Building = 26,
    Collect = 27,
    TaskTrigger = 28,
    CityPet = 29,
    Billboard = 30,
    DragonRobot = 31,
}
