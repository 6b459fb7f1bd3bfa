using System.Globalization;
using System.Runtime.InteropServices;

/// <summary>The newest log lines for the console. Any thread can add lines; the main thread takes them once a frame.</summary>
internal sealed class LogConsoleText
{
    public const int MaxLogCount = 9300;

    private readonly Lock _queueLock = new();
    private readonly Queue<LogConsoleLine> _pendingLogs = [];
    private readonly List<LogConsoleLine> _logEntries = new(MaxLogCount);

    /// <summary>Oldest first.</summary>
    public ReadOnlySpan<LogConsoleLine> Lines => CollectionsMarshal.AsSpan(_logEntries);

    public void Add(LogEntry entry)
    {
        var type = entry.Kind == LogKind.Info ? "Log" : entry.Kind.ToString();
        var hasStack = entry.Kind != LogKind.Info && entry.StackTrace.Length > 0;
        Add(type, hasStack ? $"{entry.Text}\n{entry.StackTrace}" : entry.Text);
    }

    public void Add(string type, string text)
    {
        var time = Clock.UtcNow.ToLocalTime().ToString("HH:mm:ss", CultureInfo.InvariantCulture);
        var line = new LogConsoleLine($"[{time}][{type}] {text}");
        lock (_queueLock) _pendingLogs.Enqueue(line);
    }

    /// <summary>Takes the waiting lines; false if there were none.</summary>
    public bool Flush()
    {
        lock (_queueLock)
        {
            if (_pendingLogs.Count == 0) return false;
            _logEntries.AddRange(_pendingLogs);
            _pendingLogs.Clear();
        }
        if (_logEntries.Count > MaxLogCount) _logEntries.RemoveRange(0, _logEntries.Count - MaxLogCount);
        return true;
    }
}
