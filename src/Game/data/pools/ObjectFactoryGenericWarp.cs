namespace GameCore.PoolExt;

/// <summary>Makes an untyped factory usable in a typed pool.</summary>
public sealed class ObjectFactoryGenericWarp<T>(IObjectFactory _Factory) : ObjectFactory<T> where T : class
{
    public override T? Create(params object?[]? args) => (T?)_Factory.Create(args);

    public override void Destroy(T? obj) => _Factory.Destroy(obj);
}
