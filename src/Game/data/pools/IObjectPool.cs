namespace GameCore.PoolExt;

/// <summary>Gives objects to callers, takes them back for reuse, and destroys them at the end.</summary>
public interface IObjectPool
{
    object? New(params object?[]? args);

    void Delete(object? obj);

    /// <summary>Destroys the free objects; with `force` also those in use.</summary>
    void Recycle(bool force);
}

public interface IObjectPool<T> where T : class
{
    T? New(params object?[]? args);

    void Delete(T? obj);

    void Recycle(bool force);
}
