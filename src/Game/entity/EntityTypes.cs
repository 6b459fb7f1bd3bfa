/*
 * Maps each entity type to a factory and to the tag and layer of its scene object. `EntityManager`
 * asks `Of` for a row: it calls the factory only when the pool of that type is empty, but applies
 * the tag and layer each time an entity is created, also to a pooled object. A type without a row
 * here can't be created.
 */
namespace MORV.EntityExt;

/// <summary>The class, tag and layer for each type of entity.</summary>
internal static class EntityTypes
{
    /// <summary>
    /// Stands in for types without a row, such as `EntityType.All`. Its null factory makes
    /// `InstanceEntity` return null, while questions for the tag or layer still get an answer.
    /// </summary>
    private static readonly EntityTypeRow None = new(null, GameTag.Untagged, GameLayer.Default);

    /// <summary>
    /// Several types may share a class and differ only in tag or layer: `Robot` and `Tower` both
    /// create an `EntityRobot`, with the same layer but different tags. Their objects still don't
    /// mix, because pools are kept by type and not by class. The factories only construct;
    /// `InstanceEntity` then calls `InitCtrls` and sets the parent.
    /// </summary>
    private static readonly Dictionary<EntityType, EntityTypeRow> Rows = new()
    {
        [EntityType.Role] = new(static () => new EntityRole(), GameTag.Role, GameLayer.Role),
        [EntityType.Player] = new(static () => new EntityPlayer(), GameTag.Player, GameLayer.Player),
        [EntityType.Pet] = new(static () => new EntityPet(), GameTag.Pet, GameLayer.NPC),
        [EntityType.CityNpc] = new(static () => new EntityNPC(), GameTag.NPC, GameLayer.NPC),
        [EntityType.StageNpc] = new(static () => new EntityFightNPC(), GameTag.FightNPC, GameLayer.NPC),
        [EntityType.StageGuide] = new(static () => new EntityNPC(), GameTag.FightGuider, GameLayer.NPC),
        [EntityType.Monster] = new(static () => new EntityMonster(), GameTag.Monster, GameLayer.NPC),
        [EntityType.Buff] = new(static () => new EntityBuff(), GameTag.Buff, GameLayer.TriggerForRole),
        [EntityType.Drop] = new(static () => new EntityDrop(), GameTag.Drop, GameLayer.IgnoreNPC),
        [EntityType.StageTrigger] = new(static () => new EntityTrigger(), GameTag.Trigger, GameLayer.TriggerForRole),
        [EntityType.Trap] = new(static () => new EntityTrap(), GameTag.Trap, GameLayer.TriggerForNPC),
        [EntityType.Breakable] = new(static () => new EntityBreak(), GameTag.Break, GameLayer.TriggerForRole),
        [EntityType.Bomb] = new(static () => new EntityBomb(), GameTag.Bomb, GameLayer.TriggerForRole),
        [EntityType.BlockWall] = new(static () => new EntityObstacle(), GameTag.Obstacle, GameLayer.Wall),
        [EntityType.Portal] = new(static () => new EntityPortal(), GameTag.Protal, GameLayer.TriggerForRole),
        [EntityType.SkillShow] = new(static () => new EntitySkillShow(), GameTag.SkillShow, GameLayer.UIModel),
        [EntityType.FashionShow] = new(static () => new EntityFashion(), GameTag.Fashion, GameLayer.UIModel),
        [EntityType.PlayerMirror] = new(static () => new EntityMirrorPlayer(), GameTag.MirrorPlayer, GameLayer.Player),
        [EntityType.RoleMirror] = new(static () => new EntityFashion(), GameTag.MirrorRole, GameLayer.Role),
        [EntityType.Robot] = new(static () => new EntityRobot(), GameTag.Robot, GameLayer.NPC),
        [EntityType.Tower] = new(static () => new EntityRobot(), GameTag.Tower, GameLayer.NPC),
        [EntityType.UIModel] = new(static () => new EntityUIModel(), GameTag.UIModel, GameLayer.UI),
        [EntityType.StoryRole] = new(static () => new EntityStoryRole(), GameTag.Untagged, GameLayer.Default),
        [EntityType.SceneBuff] = new(static () => new EntitySceneBuff(), GameTag.SceneBuff, GameLayer.TriggerForNPC),
        [EntityType.Building] = new(static () => new EntityBuild(), GameTag.NPC, GameLayer.NPC),
        [EntityType.Collect] = new(static () => new EntityCollect(), GameTag.NPC, GameLayer.NPC),
        [EntityType.TaskTrigger] = new(static () => new EntityTaskTrigger(), GameTag.Trigger, GameLayer.TriggerForRole),
        [EntityType.CityPet] = new(static () => new EntityPetFollow(), GameTag.Pet, GameLayer.Player),
        [EntityType.Billboard] = new(static () => new EntityBillboard(), GameTag.NPC, GameLayer.NPC),
        [EntityType.DragonRobot] = new(static () => new EntityDragonRobot(), GameTag.Robot, GameLayer.IgnoreNPC),
    };

    /// <summary>
    /// Doesn't return null, so callers can read the tag and layer without a check and need to test
    /// only `Create`.
    /// </summary>
    public static EntityTypeRow Of(EntityType type) => Rows.GetValueOrDefault(type) ?? None;
}

/// <summary>
/// `Create` makes a new object on each call and is null if the type has no class; reuse is left to
/// the pools of `EntityManager`.
/// </summary>
internal sealed record EntityTypeRow(Func<EntityBase>? Create, string Tag, string Layer);
