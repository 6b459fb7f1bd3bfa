/// <summary>Logs its creation and its end. Scripts add one to an object to see how long the object exists.</summary>
[ForScripts]
public sealed class TrackingAgent
{
    private static readonly List<WeakReference<TrackingAgent>> allAgents = [];
    private static int count;
    private static int total;

    private readonly int index;
    private readonly string tName;

    public TrackingAgent(string name)
    {
        tName = name;
        index = ++total;
        Log("constructor", Interlocked.Increment(ref count));
        allAgents.Add(new WeakReference<TrackingAgent>(this));
    }

    // Called on the garbage collector's thread.
    ~TrackingAgent() => Log("deconstructor", Interlocked.Decrement(ref count));

    /// <summary>Logs every agent that is still referenced.</summary>
    [NotForScripts]
    public static void DumpAll()
    {
        var logger = GameLogManager.Instance;
        logger.LogFormat(GameLogDefine.Default, "----------------------Agent Dump Begin------------");
        foreach (var reference in allAgents)
        {
            if (!reference.TryGetTarget(out var agent)) continue;
            logger.LogFormat(GameLogDefine.Default, "Alive  TrackingAgent  {1} {0},", agent.index, agent.tName);
        }
        logger.LogFormat(GameLogDefine.Default, "----------------------Agent Dump end count {0}------------", count);
    }

    private void Log(string change, int left) => GameLogManager.Instance.LogFormat(
        GameLogDefine.Default, "TrackingAgent {3} {2} {0},left count {1}", index, left, tName, change);
}
