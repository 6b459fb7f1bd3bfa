namespace UIHud;

/// <summary>The side of an entity, as its plate shows it.</summary>
public enum HUD_TEAM_TYPE
{
    ENEMY_TEAM = 1,
    FRIEND_TEAM = 2,
}

/// <summary>The kind of an entity, as its plate shows it.</summary>
public enum HUD_POWER_TYPE
{
    /// <summary>The player's own hero.</summary>
    ROLE = 1,
    PLAYER = 2,
    PARTNER = 3,
    PET = 4,
    NPC = 5,
    MONSTER = 6,
    ELITE = 7,
    BOSS = 8,
    DROP = 9,
}

/// <summary>The target of a hit, from the player's view.</summary>
public enum PLAYER_TYPE
{
    ROLE = 1,
    ENEMY_ROLE = 2,
    PET = 3,
    ENEMY_PET = 4,
    PARTNER_PLAYER = 5,
    ENEMY_PARTNER_PLAYER = 6,
    OTHER = 7,
}

/// <summary>The content of a number, and what is special about it.</summary>
public enum HUD_UPDATE_CONFIG_CONTENT
{
    NONE = 0,
    ONLY_EFFECT = 1,
    ONLY_DATA = 2,
    DROP_EXP_TEXT = 3,
    FLAGS_BEGIN = 10001,

    /// <summary>The second half of a double hit.</summary>
    SHUANG_JI = 10002,
}
