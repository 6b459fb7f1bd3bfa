using Engine;

namespace Game.Tests.Foundation;

/// <summary>What this thread writes to the engine's log while it is in use; tests on other threads don't disturb it.</summary>
internal sealed class CapturedLog : IDisposable
{
    private readonly int thread = Environment.CurrentManagedThreadId;

    public CapturedLog() => EngineLog.Written += Record;

    public List<LogEntry> Entries { get; } = [];

    public void Dispose() => EngineLog.Written -= Record;

    private void Record(LogEntry entry)
    {
        if (Environment.CurrentManagedThreadId == thread) Entries.Add(entry);
    }
}
