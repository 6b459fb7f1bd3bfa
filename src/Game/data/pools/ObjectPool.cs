namespace GameCore.PoolExt;

/// <summary>A pool over objects of any kind.</summary>
public abstract class ObjectPool : ObjectPool<object>;

public abstract class ObjectPool<T> : IObjectPool, IObjectPool<T> where T : class
{
    object? IObjectPool.New(params object?[]? args) => New(args);

    void IObjectPool.Delete(object? obj) => Delete((T?)obj);

    public abstract T? New(params object?[]? args);

    public abstract void Delete(T? obj);

    public abstract void Recycle(bool force);

    /// <summary>Puts away an object that came back.</summary>
    protected virtual void Pooling(T obj) { }

    /// <summary>The object that came back last. What was destroyed while it lay there, as by a scene change, is passed over.</summary>
    protected static T? TakeFree(Stack<T> free)
    {
        while (free.TryPop(out var obj))
            if (obj is not Destroyable { IsDestroyed: true }) return obj;
        return null;
    }
}
