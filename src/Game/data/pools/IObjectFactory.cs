namespace GameCore.PoolExt;

/// <summary>Creates and destroys the objects of a pool.</summary>
public interface IObjectFactory
{
    Type ObjectType { get; }

    object? Create(params object?[]? args);

    void Destroy(object? obj);
}

public interface IObjectFactory<T> where T : class
{
    T? Create(params object?[]? args);

    void Destroy(T? obj);
}
