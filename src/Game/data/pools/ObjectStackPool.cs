namespace GameCore.PoolExt;

/// <summary>A stack of untyped objects.</summary>
public class ObjectStackPool(IObjectFactory factory) : ObjectStackPool<object>(new ObjectFactoryGenericWarp<object>(factory));

/// <summary>A pool for objects that are all alike: the one that was returned last is reused first.</summary>
public class ObjectStackPool<T>(IObjectFactory<T> _Factory) : ObjectPool<T> where T : class
{
    private readonly Stack<T> _CacheStack = [];
    private readonly HashSet<T> _WorkingList = new(ReferenceEqualityComparer.Instance);

    public override T? New(params object?[]? args)
    {
        var obj = TakeFree(_CacheStack);
        if (obj is null) obj = _Factory.Create(args);
        else (obj as IReusable)?.Init(args);
        if (obj is not null) _WorkingList.Add(obj);
        return obj;
    }

    /// <summary>An object that is returned twice is only kept once.</summary>
    public override void Delete(T? obj)
    {
        if (obj is null || (!_WorkingList.Remove(obj) && _CacheStack.Contains(obj, ReferenceEqualityComparer.Instance))) return;
        _CacheStack.Push(obj);
        (obj as PoolableObject)?.Recycle();
        Pooling(obj);
    }

    public override void Recycle(bool force)
    {
        while (_CacheStack.TryPop(out var free)) _Factory.Destroy(free);
        if (!force) return;
        foreach (var used in _WorkingList) _Factory.Destroy(used);
        _WorkingList.Clear();
    }
}
