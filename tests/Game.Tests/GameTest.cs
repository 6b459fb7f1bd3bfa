using Pack.Tables;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Game.Tests;

/// <summary>
/// Begins and ends with an empty world, and records the log. The process has one world, so tests run one after another.
/// </summary>
public abstract class GameTest : IDisposable
{
    private readonly List<LogEntry> log = [];

    protected GameTest()
    {
        GameReset.All();
        RandomSource.Seed(1);
        EngineLog.Enabled = true;
        EngineLog.Written += Keep;
    }

    /// <summary>The log so far, of all threads.</summary>
    protected IReadOnlyList<LogEntry> Logged
    {
        get
        {
            lock (log) return log.ToArray();
        }
    }

    protected IEnumerable<string> LoggedErrors => Logged.Where(line => line.Kind >= LogKind.Error).Select(line => line.Text);

    public virtual void Dispose()
    {
        EngineLog.Written -= Keep;
        GameReset.All();
        GC.SuppressFinalize(this);
    }

    protected static void StepFrames(int count, float seconds = 1 / 60f)
    {
        for (var i = 0; i < count; i++) World.StepUnseen(seconds);
    }

    /// <summary>Replaces a design table by these rows, even if it was read before.</summary>
    protected static void SetTable<T>(params IEnumerable<T> rows) where T : ConfigBase, new()
    {
        var name = typeof(T).Name["ConfigSerData".Length..];
        ConfigHelper<T>.Release();
        ConfigManager.Instance.ForgetConfig(name);
        ConfigManager.Instance.AddConfigText(name, new BytesAsset(name, RowStream.Write(rows.ToList())));
        new ConfigSerCsv<T>(name, loadCache: true).Dispose();
    }

    /// <summary>Steps frames until the condition holds, with time for other threads.</summary>
    protected static void StepUntil(Func<bool> condition, float seconds = 1 / 60f)
    {
        for (var i = 0; i < 5000 && !condition(); i++)
        {
            StepFrames(1, seconds);
            Thread.Sleep(1);
        }
        Assert.True(condition());
    }

    /// <summary>The bytes that an action allocates after it has run a few times.</summary>
    protected static long GarbageOf(Action action)
    {
        for (var i = 0; i < 50; i++) action();
        // Collections by other threads can add to the measured value, so the smallest of three is taken.
        var least = long.MaxValue;
        for (var run = 0; run < 3 && least > 0; run++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 50; i++) action();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }

    private void Keep(LogEntry entry)
    {
        // The panel of an earlier test may be collected during this one.
        if (entry.Text == "UpdateWorkPanel2 destructor") return;
        lock (log) log.Add(entry);
    }
}
