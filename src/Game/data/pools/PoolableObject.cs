namespace GameCore.PoolExt;

/// <summary>An object that knows its pool and is told when it is returned there.</summary>
public abstract class PoolableObject
{
    /// <summary>The type whose pool the object belongs to.</summary>
    public abstract Type PoolObjectType { get; }

    public abstract void Recycle();
}
