namespace MORV.EntityExt;

/// <summary>
/// A component of an entity with a single job. It exists as long as the entity object, which is reused for other entities, so
/// <see cref="OnReset"/> must restore everything that a life changed.
/// </summary>
[ForScripts]
public abstract class EntityCtrlBase
{
    private EntityBase? _Entity;

    /// <summary>The entity to which the component belongs.</summary>
    public EntityBase Entity => _Entity!;

    public virtual void OnInitialize(EntityBase entity) => _Entity = entity;

    /// <summary>Called when the entity leaves its scene.</summary>
    public virtual void OnDispose() { }

    /// <summary>Called when a new life of the object begins.</summary>
    public abstract void OnReset();

    public abstract void OnUpdate(float deltaTime);
}
