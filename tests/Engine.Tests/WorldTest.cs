[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Engine.Tests;

/// <summary>Begins and ends with an empty world. A process has only one world, so tests run one after another.</summary>
public abstract class WorldTest : IDisposable
{
    private readonly List<LogEntry> log = [];

    protected WorldTest()
    {
        World.Reset();
        EngineLog.Written += Keep;
    }

    protected IReadOnlyList<LogEntry> Logged => log;

    protected IEnumerable<string> LoggedErrors => log.Where(line => line.Kind >= LogKind.Error).Select(line => line.Text);

    public virtual void Dispose()
    {
        EngineLog.Written -= Keep;
        World.Reset();
        GC.SuppressFinalize(this);
    }

    protected static void StepFrames(int count, float seconds = 1 / 60f)
    {
        for (var i = 0; i < count; i++) World.StepUnseen(seconds);
    }

    private void Keep(LogEntry entry) => log.Add(entry);
}
