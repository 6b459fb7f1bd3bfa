namespace MORV.SceneExt;

/// <summary>
/// An entity that came into the scene, and its object at that time. The pool may have given the object to another entity since.
/// </summary>
internal readonly record struct BornEntity(EntityData Data, EntityBase Entity)
{
    /// <summary>Whether the entity is still in the scene, alive or dead.</summary>
    public bool IsHere => Entity.gid == Data.gid && Entity.IsRegistered;

    public bool IsAlive => IsHere && !Entity.IsDead;
}
