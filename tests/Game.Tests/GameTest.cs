using Pack.Tables;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Game.Tests;

/// <summary>
/// Begins and ends with an empty world and keeps what was logged. The process has one world, so tests run one after another.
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

    /// <summary>What was logged so far, whichever thread did it.</summary>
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

    /// <summary>Gives the game a design table with these rows alone, whatever was read of it before.</summary>
    protected static void SetTable<T>(params IEnumerable<T> rows) where T : ConfigBase, new()
    {
        var name = typeof(T).Name["ConfigSerData".Length..];
        ConfigHelper<T>.Release();
        ConfigManager.Instance.ForgetConfig(name);
        ConfigManager.Instance.AddConfigText(name, new BytesAsset(name, RowStream.Write(rows.ToList())));
        new ConfigSerCsv<T>(name, loadCache: true).Dispose();
    }

    /// <summary>For what answers from beside the main thread.</summary>
    protected static void StepUntil(Func<bool> condition)
    {
        for (var i = 0; i < 5000 && !condition(); i++)
        {
            StepFrames(1);
            Thread.Sleep(1);
        }
        Assert.True(condition());
    }

    /// <summary>Bytes that an action leaves to the garbage collector once it has warmed up.</summary>
    protected static long GarbageOf(Action action)
    {
        for (var i = 0; i < 50; i++) action();
        // A collection that another thread causes can be charged to this one: the best of three counts.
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
