namespace MORV.SceneExt;

/// <summary>Somebody who came into the scene, with the object that he had then; others may have it by now.</summary>
internal readonly record struct BornEntity(EntityData Data, EntityBase Entity)
{
    /// <summary>He is still there, and not dead.</summary>
    public bool IsAlive => Entity.gid == Data.gid && Entity.IsRegistered && !Entity.IsDead;
}
