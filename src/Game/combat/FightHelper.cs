using System.Diagnostics.CodeAnalysis;

/// <summary>Questions about the running fight, about kinds of fights and about fighters.</summary>
public static class FightHelper
{
    private static SceneFight? Current => ScenesManager.Instance.currentScene as SceneFight;

    /// <summary>Whether the server runs the fight.</summary>
    public static bool IsNeedSync() => Current is { NeedSyncServer: true };

    /// <summary>Whether this client reports the hits of an entity under the server's control.</summary>
    public static bool IsTakeOverHit(long gid) => Current?.IsTakeOverHit(gid) ?? false;

    public static bool IsPvP() => Current?.FightType is FightType.RACE_MAP or FightType.FAKE_PVP;

    public static bool IsLocalPvP() => IsPvP();

    public static bool IsServerPvP() =>
        Current?.FightType is FightType.PVP or FightType.PVP3v3 or FightType.GUILD_FIRE_PVP or FightType.TREASURE_ZONE_ROB;

    /// <summary>Whether the two sides are shown to each other while the fight loads.</summary>
    public static bool IsPvPLoading(int type) => (FightType)type is FightType.FAKE_PVP or FightType.PVP
        or FightType.GUILD_FIRE_PVP or FightType.PVP3v3 or FightType.GUILD_PVP
        or FightType.TREASURE_ZONE_ROB or FightType.FIGHT_TYPE_GUILD_PVPE or FightType.CULTIVATE_LAND_OCCUPY
        or FightType.CULTIVATE_LAND_RED_FIGHT or FightType.FIGHT_TYPE_MONI_3V3 or FightType.GANG_FIGHT_MONSTER;

    /// <summary>Whether all of a player's pets fight at once.</summary>
    public static bool IsAllPetFight() =>
        ScenesManager.Instance.fightType is FightType.RACE_MAP or FightType.TRAINING_TOWER
            or FightType.FIGHT_TYPE_WORLD_BOSS_SINGLE;

    public static bool CheckNonFightEntity(EntityBase? entity) => entity is null
        || entity.entityType is EntityType.SkillShow or EntityType.FashionShow or EntityType.UIModel or EntityType.Billboard;

    public static bool CheckFightAttrEntity(EntityBase? entity) =>
        entity?.entityType is EntityType.Role or EntityType.Player or EntityType.Pet or EntityType.Monster
            or EntityType.PlayerMirror or EntityType.RoleMirror or EntityType.Robot;

    public static bool CanKill(EntityBase? entity) => CheckFightAttrEntity(entity);

    public static bool IsRole(EntityBase? entity) => entity?.entityType == EntityType.Role;

    public static bool IsPlayerOrRole(EntityBase? entity) => entity?.entityType is EntityType.Role or EntityType.Player;

    /// <summary>Whether the entity is a pet in a fight: such a pet has the type Robot.</summary>
    public static bool IsPet(EntityBase? entity) => entity is { entityType: EntityType.Robot, entityData.ai_type: 2 };

    public static bool IsRobot(EntityBase? entity) => entity is { entityType: EntityType.Robot, entityData.ai_type: 1 };

    public static bool IsPlayerOrRole([NotNullWhen(true)] p_player? player) => player is { ai_type: 0 };

    public static bool IsPet([NotNullWhen(true)] p_player? player) => player is { ai_type: 2 };

    public static bool IsRobot([NotNullWhen(true)] p_player? player) => player is { ai_type: 1 };
}
