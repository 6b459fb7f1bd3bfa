namespace GameCore.PoolExt;

/// <summary>A pool of untyped objects.</summary>
public abstract class ObjectPool : ObjectPool<object>;

public abstract class ObjectPool<T> : IObjectPool, IObjectPool<T> where T : class
{
    object? IObjectPool.New(params object?[]? args) => New(args);

    void IObjectPool.Delete(object? obj) => Delete((T?)obj);

    public abstract T? New(params object?[]? args);

    public abstract void Delete(T? obj);

    public abstract void Recycle(bool force);

    /// <summary>Prepares a returned object for waiting in the pool.</summary>
    protected virtual void Pooling(T obj) { }

    /// <summary>
    /// The object that was returned last. Objects that were destroyed meanwhile, as by a scene change, are skipped.
    /// </summary>
    protected static T? TakeFree(Stack<T> free)
    {
        while (free.TryPop(out var obj))
            if (obj is not Destroyable { IsDestroyed: true }) return obj;
        return null;
    }
}
