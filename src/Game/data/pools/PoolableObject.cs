namespace GameCore.PoolExt;

/// <summary>Knows its pool, and is told when it comes back.</summary>
public abstract class PoolableObject
{
    /// <summary>The type whose pool takes it.</summary>
    public abstract Type PoolObjectType { get; }

    public abstract void Recycle();
}
