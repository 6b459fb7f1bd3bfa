namespace MORV.EntityExt;

/// <summary>
/// A part of an entity with one job. It lives as long as the entity object, which is used for one entity after another: whatever
/// a life changed is back at its start after <see cref="OnReset"/>.
/// </summary>
[ForScripts]
public abstract class EntityCtrlBase
{
    private EntityBase? _Entity;

    /// <summary>Whose part it is.</summary>
    public EntityBase Entity => _Entity!;

    public virtual void OnInitialize(EntityBase entity) => _Entity = entity;

    /// <summary>The entity leaves its scene.</summary>
    public virtual void OnDispose() { }

    /// <summary>The object begins a new life.</summary>
    public abstract void OnReset();

    public abstract void OnUpdate(float deltaTime);
}
