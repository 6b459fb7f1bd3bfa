/*
 * Base classes for factories; the generic one serves typed and untyped pools alike by forwarding
 * untyped calls to its typed methods.
 */
namespace GameCore.PoolExt;

/// <summary>A factory whose type is only known at run time.</summary>
public abstract class ObjectFactory(Type objectType) : IObjectFactory
{
    public Type ObjectType { get; } = objectType;

    public abstract object? Create(params object?[]? args);

    public abstract void Destroy(object? obj);
}

public abstract class ObjectFactory<T> : IObjectFactory, IObjectFactory<T> where T : class
{
    public virtual Type ObjectType => typeof(T);

    object? IObjectFactory.Create(params object?[]? args) => Create(args);

    /// <summary>
    /// The cast lets null through but throws for an object of another type.
    /// </summary>
    void IObjectFactory.Destroy(object? obj) => Destroy((T?)obj);

    public abstract T? Create(params object?[]? args);

    public abstract void Destroy(T? obj);
}
