namespace MORV.SceneExt;

/// <summary>An entity that came into the scene, with the object that it had then; another one may have that object by now.</summary>
internal readonly record struct BornEntity(EntityData Data, EntityBase Entity)
{
    /// <summary>The entity is still there, and not dead.</summary>
    public bool IsAlive => Entity.gid == Data.gid && Entity.IsRegistered && !Entity.IsDead;
}
