namespace GameCore.PoolExt;

/// <summary>Hands objects out, takes them back for the next who asks, and destroys them in the end.</summary>
public interface IObjectPool
{
    object? New(params object?[]? args);

    void Delete(object? obj);

    /// <summary>Destroys the free objects; with force those handed out too.</summary>
    void Recycle(bool force);
}

public interface IObjectPool<T> where T : class
{
    T? New(params object?[]? args);

    void Delete(T? obj);

    void Recycle(bool force);
}
