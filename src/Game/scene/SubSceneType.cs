namespace MORV.SceneExt;

/// <summary>The numbers are used in the "Scene" table.</summary>
[ForScripts]
public enum SubSceneType
{
    None,
    Gang,
    StoryFight,
    TreasureZone,
    DragonFight,
    ShiLianTower,
    GangFightZone,
    CultivateLand,
    BattleRoyale,
    WorldBoss,
    LockDragon,
}
