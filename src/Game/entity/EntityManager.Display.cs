/*
 * Keeps five switches, all initially on, and pushes each change to the entities registered at that
 * moment. A setter returns early on an unchanged value, and stores a new one before it calls any
 * entity, so code that reads the switch during the walk sees the new state. Two switches reach
 * only the hero in `_EntityRole`, two the entities of type `Player`, and the dust switch all.
 */
namespace MORV.EntityExt;

/// <summary>Which parts of heroes the player's settings show. A change applies at once to all entities.</summary>
public sealed partial class EntityManager
{
    /// <summary>
    /// The initializer fills the backing field directly, so the setter does not run and no entities
    /// are walked during construction.
    /// </summary>
    public bool EntityDustEffectEnable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var entity in AllRegistered) entity.SetGlobalEnableRunDust(value);
        }
    } = true;

    public bool EntityPlayerFashionEffectEnable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var entity in AllRegistered)
                if (entity.entityType == EntityType.Player) entity.SetFashionEffectShow(value);
        }
    } = true;

    public bool EntityRoleFashionEffectEnable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            // Without a hero the change is only stored.
            _EntityRole?.SetFashionEffectShow(value);
        }
    } = true;

    public bool EntityPlayerModelEnable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var entity in AllRegistered)
                if (entity.entityType == EntityType.Player) entity.SetModelVisible();
        }
    } = true;

    public bool EntityRoleModelEnable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            _EntityRole?.SetModelVisible();
        }
    } = true;

    /// <summary>All entities, including models in panels, for a single "foreach".</summary>
    internal Walk.Snapshot<EntityBase> AllRegistered => Walk.Over(_UpdateDict.Values);
}
