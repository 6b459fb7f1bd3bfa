namespace GameCore.PoolExt;

/// <summary>All registered pools, by the type of their objects.</summary>
public sealed class Pool : Singleton<Pool>
{
    private readonly Dictionary<Type, IObjectPool> _PoolDict = [];

    public void Register(Type type, IObjectPool pool)
    {
        if (_PoolDict.ContainsKey(type)) EngineLog.Error($"{type.Name} always exist!");
        _PoolDict.Add(type, pool);
    }

    public object? New(Type type, params object?[]? args) => _PoolDict.GetValueOrDefault(type)?.New(args);

    public T? New<T>(params object?[]? args) where T : class => (T?)New(typeof(T), args);

    /// <summary>Returns an object to the pool of its type, or without one to the pools of derived types.</summary>
    public void Delete(object? obj)
    {
        if (obj is null) return;
        var pooledType = (obj as PoolableObject)?.PoolObjectType ?? obj.GetType();
        if (_PoolDict.TryGetValue(pooledType, out var own))
        {
            own.Delete(obj);
            return;
        }
        foreach (var (type, pool) in _PoolDict)
            if (type.IsSubclassOf(pooledType)) pool.Delete(obj);
    }
}
