namespace MORV.SceneExt;

/// <summary>
/// An entity that came into the scene, and its object at that time. The pool may have given the object to another entity since.
/// </summary>
internal readonly record struct BornEntity(EntityData Data, EntityBase Entity)
{
    /// <summary>Whether the entity is still in the scene and not dead.</summary>
    public bool IsAlive => Entity.IsStill(Data.gid) && !Entity.IsDead;
}
