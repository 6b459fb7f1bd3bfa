/*
 * Gives each kind of fight a fixed number, with gaps between them, for other code to compare and
 * switch on.
 */
using Engine;

/// <summary>The kinds of fights, by the numbers of the server and the tables.</summary>
[ForScripts]
public enum FightType
{
    FAKE_PVP = -2,
    CREATE_ROLE = -1,
    /// <summary>
    /// FightResultManager reports no result for this value or those below it, so order matters here
    /// as well as identity.
    /// </summary>
    None = 0,
    SINGLE_NORMAL = 1,
    PVP = 2,
    TREASURE_MAP = 3,
    RACE_MAP = 4,
    FIND_GHOST = 6,
    CLEAR_SPY = 8,
    GUILD_FIRE_PVP = 21,
    CROSS_FIGHT_SINGLE = 25,
    CROSS_FIGHT_GRADING = 26,
    PVP3v3 = 34,
    GUILD_PVP = 37,
    TRAINING_TOWER = 39,
    TREASURE_ZONE_ROB = 40,
    FIGHT_TYPE_GUILD_PVPE = 41,
    CULTIVATE_LAND_OCCUPY = 43,
    CULTIVATE_LAND_RED_FIGHT = 44,
    FIGHT_TYPE_MONI_3V3 = 45,
    FIGHT_TYPE_JUNIOR_SPECIAL = 46,
    GANG_FIGHT_MONSTER = 47,
    FIGHT_TYPE_WORLD_BOSS_SINGLE = 48,
    FIGHT_TYPE_BATTLEROYALE_BOSS = 51,
    NEUTRAL_BOSS_PVP = 55,
}
