/*
 * Holds a stack of free objects for each type; `Collect` pushes and `Get` pops, giving null when
 * nothing is free. Each pool enters itself in a shared static list, where `Default` looks for its
 * pool and `ClearAll` reaches them all, until `Destroy` takes it out.
 */
namespace GameCore.PoolExt;

/// <summary>Keeps free objects of any type by name. It doesn't create objects.</summary>
public sealed class ObjectCachePool
{
    private const string DefaultName = "Default";

    private static readonly List<ObjectCachePool> sPoolList = [];

    private readonly Dictionary<Type, Stack<object>> mCaches = [];

    public ObjectCachePool(string name)
    {
        mName = name;
        sPoolList.Add(this);
    }

    public static ObjectCachePool Default =>
        sPoolList.Find(static pool => pool.mName == DefaultName) ?? new ObjectCachePool(DefaultName);

    public string mName { get; }

    /// <summary>Removes a pool from the list, and sets the caller's variable to null.</summary>
    public static void Destroy(ref ObjectCachePool? pool)
    {
        if (pool is not null) sPoolList.Remove(pool);
        pool = null;
    }

    public static void ClearAll() => sPoolList.ForEach(static pool => pool.Clear());

    /// <summary>
    /// Looks under the type argument, not the object's run-time type: what was collected as a base
    /// class isn't found as the derived one.
    /// </summary>
    public T? Get<T>() where T : class =>
        mCaches.TryGetValue(typeof(T), out var free) && free.TryPop(out var obj) ? (T)obj : null;

    public void Collect<T>(T? obj) where T : class
    {
        if (obj is null) return;
        if (!mCaches.TryGetValue(typeof(T), out var free)) mCaches[typeof(T)] = free = [];
        free.Push(obj);
    }

    /// <summary>Keeps a list for reuse; with `collectItem` also its items.</summary>
    public void Collect<T>(List<T>? objList, bool collectItem, bool autoClear) where T : class
    {
        if (objList is null or []) return;
        // `autoClear` only works together with `collectItem`; otherwise the list is kept with its
        // items still in it.
        if (collectItem) CollectList(objList, autoClear);
        Collect(objList);
    }

    public void CollectList<T>(List<T>? objList, bool autoClear) where T : class
    {
        if (objList is null) return;
        foreach (var obj in objList) Collect(obj);
        if (autoClear) objList.Clear();
    }

    public void Clear()
    {
        foreach (var free in mCaches.Values) free.Clear();
    }
}
