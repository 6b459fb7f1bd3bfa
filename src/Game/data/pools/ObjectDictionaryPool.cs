namespace GameCore.PoolExt;

/// <summary>
/// A pool of untyped objects with keys. The first argument of a request is its key. Reused objects are returned unchanged.
/// </summary>
public abstract class ObjectDictionaryPool(IObjectFactory factory)
    : ObjectDictionaryPool<object, object>(new ObjectFactoryGenericWarp<object>(factory))
{
    protected override object? CalcKey(object?[]? args) => args is [var key, ..] ? key : null;

    protected override void Reuse(object obj, object?[]? args) { }
}

/// <summary>A pool for objects of several kinds: each key has its own stack.</summary>
public abstract class ObjectDictionaryPool<T, K>(IObjectFactory<T> _Factory) : ObjectPool<T> where T : class
{
    // A tuple, since null is a valid key, too.
    private readonly Dictionary<ValueTuple<K?>, Stack<T>> _CacheSet = [];
    private readonly Dictionary<T, Stack<T>> _ToStack = new(ReferenceEqualityComparer.Instance);
    private readonly HashSet<T> _WorkingList = new(ReferenceEqualityComparer.Instance);

    public override T? New(params object?[]? args)
    {
        var key = ValueTuple.Create(CalcKey(args));
        if (!_CacheSet.TryGetValue(key, out var free)) _CacheSet[key] = free = [];
        var obj = TakeFree(free);
        if (obj is not null) Reuse(obj, args);
        else if ((obj = _Factory.Create(args)) is not null) _ToStack[obj] = free;
        if (obj is not null) _WorkingList.Add(obj);
        return obj;
    }

    /// <summary>
    /// Takes an object back. One that isn't in use, or is returned twice, starts a new stack for its key, so that it is never
    /// given to two callers.
    /// </summary>
    public override void Delete(T? obj)
    {
        if (obj is null) return;
        if (!_WorkingList.Remove(obj)) _ToStack[obj] = _CacheSet[ValueTuple.Create(CalcKey(obj))] = [];
        _ToStack[obj].Push(obj);
    }

    public override void Recycle(bool force)
    {
        foreach (var free in _CacheSet.Values)
        {
            while (free.TryPop(out var obj))
            {
                _ToStack.Remove(obj);
                _Factory.Destroy(obj);
            }
        }
        if (!force) return;
        foreach (var used in _WorkingList) _Factory.Destroy(used);
        _WorkingList.Clear();
        _ToStack.Clear();
    }

    protected virtual void Reuse(T obj, object?[]? args) => (obj as IReusable)?.Init(args);

    /// <summary>The key of a request.</summary>
    protected abstract K? CalcKey(object?[]? args);

    /// <summary>The key of an object.</summary>
    protected abstract K? CalcKey(T obj);
}
