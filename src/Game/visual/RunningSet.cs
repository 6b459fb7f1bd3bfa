namespace MORV.EntityExt;

/// <summary>Something that runs for a while and is then used again. Its id is new each time.</summary>
internal interface IRunning
{
    long gid { get; set; }

    /// <summary>From its start to its end.</summary>
    bool IsRunning { get; }

    void OnUpdate(float deltaTime);

    /// <summary>Ends it; once more changes nothing.</summary>
    void OnDispose();
}

/// <summary>
/// All effects, projectiles or areas that run. They may begin and end each other at any time: an item that is added during a step
/// runs
/// from the next one on, and an error in one of them ends that one alone.
/// </summary>
internal sealed class RunningSet<T> where T : class, IRunning, new()
{
    /// <summary>The id of those that wait to be used again.</summary>
    private const long Free = -1;

    private readonly Stack<T> free = [];
    private readonly List<T> running = [];
    private readonly Dictionary<long, T> byGid = [];
    private long lastGid;
    private bool isStepping;

    /// <summary>One with an id that no other had. It runs once it was added.</summary>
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

    /// <summary>Null once it has ended.</summary>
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
        // One of them may have ended the whole scene in its own step.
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

    private static void Log(Exception fault) => GameLogManager.Instance.LogError(GameLogDefine.Default, $"{typeof(T).Name}: {fault}");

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
