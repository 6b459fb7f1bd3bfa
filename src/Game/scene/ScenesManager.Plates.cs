/*
 * Answers what the HUD needs to know to draw an entity: whether it has a plate, on which side it
 * stands, of which kind it is and whether its damage shows. The answers are computed at each call
 * from the entity, the type of the current scene and the player's role id; nothing is stored here.
 */
namespace MORV.SceneExt;

/// <summary>What name plates and damage numbers ask about their entities.</summary>
public sealed partial class ScenesManager
{
    public SceneObject? GetEntityHud(long gid) => EntityManager.Instance.GetUpdateEntity(gid)?.hudPoint;

    public bool HasHud(EntityType entityType, int camp) => entityType switch
    {
        EntityType.Role or EntityType.Player or EntityType.Robot => _currSceneType is SceneType.City or SceneType.Fight,
        EntityType.Pet or EntityType.CityNpc or EntityType.Monster or EntityType.Drop or EntityType.CityPet
            or EntityType.Billboard => true,
        _ => false,
    };

    public bool IsSelf(EntityBase? entity) => entity is not null && entity.gid == Global.Instance.roleId;

    /// <summary>
    /// Goes by the owner alone, so it also holds for other entities that the player owns.
    /// </summary>
    public bool IsMyPet(EntityBase? entity) => entity is not null && entity.entityData.ownerId == Global.Instance.roleId;

    /// <summary>Only damage that the player or the player's pets deal or take shows a number.</summary>
    public bool IsSelfPopDam(EntityBase? atk, EntityBase? def) =>
        _currSceneType == SceneType.Fight && (IsSelf(atk) || IsSelf(def) || IsMyPet(atk) || IsMyPet(def));

    /// <summary>
    /// Whatever isn't in the enemy camp counts as a friend, and so does a null entity.
    /// </summary>
    public HUD_TEAM_TYPE GetEntityTeamType(EntityBase? entity) =>
        entity?.camp == EntityCampMask.Enemy ? HUD_TEAM_TYPE.ENEMY_TEAM : HUD_TEAM_TYPE.FRIEND_TEAM;

    /// <summary>
    /// The first arm that fits wins, so the order matters: a boss that is no enemy is caught by the
    /// camp test and shows as NPC, not as BOSS. Null ends at PLAYER.
    /// </summary>
    public HUD_POWER_TYPE GetEntityPowerType(EntityBase? entity) => entity switch
    {
        EntityRole => HUD_POWER_TYPE.ROLE,
        EntityNPC => HUD_POWER_TYPE.NPC,
        EntityPetFollow => HUD_POWER_TYPE.PET,
        EntityDrop => HUD_POWER_TYPE.DROP,
        EntityMonster { camp: not EntityCampMask.Enemy } => HUD_POWER_TYPE.NPC,
        EntityMonster { power: EntityPowerMask.Boss } => HUD_POWER_TYPE.BOSS,
        EntityMonster { power: EntityPowerMask.Elite } => HUD_POWER_TYPE.ELITE,
        EntityMonster { power: EntityPowerMask.General } => HUD_POWER_TYPE.MONSTER,
        EntityRobot when FightHelper.IsRobot(entity) => HUD_POWER_TYPE.PARTNER,
        EntityRobot when FightHelper.IsPet(entity) => HUD_POWER_TYPE.PET,
        EntityRobot when currHudSceneType == HUD_SCENE_TYPE.COPY => HUD_POWER_TYPE.NPC,
        _ => HUD_POWER_TYPE.PLAYER,
    };
}
