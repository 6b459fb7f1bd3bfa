namespace MORV.EntityExt;

/// <summary>An object that runs for a while and is then reused, each time with a new id.</summary>
internal interface IRunning
{
    long gid { get; set; }

    /// <summary>True from its start to its end.</summary>
    bool IsRunning { get; }

    void OnUpdate(float deltaTime);

    /// <summary>Ends the run; further calls do nothing.</summary>
    void OnDispose();
}

/// <summary>
/// All running effects, projectiles or areas. They may start and end each other at any time: an item that is added during a step
/// runs from the next step on, and an error in an item ends only that item.
/// </summary>
internal sealed class RunningSet<T> where T : class, IRunning, new()
{
    /// <summary>The id of items that wait to be reused.</summary>
    private const long Free = -1;

    private readonly Stack<T> free = [];
    private readonly List<T> running = [];
    private readonly Dictionary<long, T> byGid = [];
    private long lastGid;
    private bool isStepping;

    /// <summary>Returns an item with a new id. It runs only after `Add`.</summary>
    public T Create()
    {
        var item = free.TryPop(out var used) ? used : new T();
        item.gid = ++lastGid;
        return item;
    }

    /// <summary>Items in the pool are not added.</summary>
    public void Add(T item)
    {
        if (item.gid != Free && byGid.TryAdd(item.gid, item)) running.Add(item);
    }

    /// <summary>Null if the item has ended.</summary>
    public T? Find(long gid) => byGid.TryGetValue(gid, out var item) && item.IsRunning ? item : null;

    public void Step(float deltaTime)
    {
        isStepping = true;
        var count = running.Count;
        for (var i = 0; i < count; i++) Step(running[i], deltaTime);
        isStepping = false;
        Reclaim();
    }

    public void EndAll()
    {
        for (var i = 0; i < running.Count; i++) End(running[i]);
        // An item may have called this method during its own step.
        if (!isStepping) Reclaim();
    }

    private static void Step(T item, float deltaTime)
    {
        if (!item.IsRunning) return;
        try
        {
            item.OnUpdate(deltaTime);
        }
        catch (Exception fault)
        {
            Log(fault);
            End(item);
        }
    }

    private static void End(T item)
    {
        try
        {
            item.OnDispose();
        }
        catch (Exception fault)
        {
            Log(fault);
        }
    }

    private static void Log(Exception fault) =>
        GameLogManager.Instance.LogError(GameLogDefine.Default, $"{typeof(T).Name}: {fault}");

    private void Reclaim()
    {
        var kept = 0;
        for (var i = 0; i < running.Count; i++)
        {
            var item = running[i];
            if (item.IsRunning)
            {
                running[kept++] = item;
                continue;
            }
            byGid.Remove(item.gid);
            item.gid = Free;
            free.Push(item);
        }
        running.RemoveRange(kept, running.Count - kept);
    }
}
