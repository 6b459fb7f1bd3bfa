using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

public enum LogKind
{
    Info,
    Warning,
    Error,
    Exception,
}

/// <summary>
/// A line of the engine's log. The stack trace is the exception's; for errors, and while plain lines are traced, the caller's.
/// </summary>
public readonly record struct LogEntry(LogKind Kind, string Text, string StackTrace);

/// <summary>The engine's log, to which all other loggers write. It can be used on any thread.</summary>
public static class EngineLog
{
    private static int errorCount;

    /// <summary>While it is false, nothing is logged, not even errors.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>Whether plain lines have stack traces. These cost much time, so they are only needed for recording.</summary>
    public static bool TracesPlainLines { get; set; }

    /// <summary>The number of errors and exceptions so far; automatic runs fail if there are any.</summary>
    public static int ErrorCount => errorCount;

    /// <summary>Called on the thread that writes the line.</summary>
    public static event Action<LogEntry>? Written;

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void Info(string text) => Write(LogKind.Info, text, null);

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void Warning(string text) => Write(LogKind.Warning, text, null);

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void Error(string text) => Write(LogKind.Error, text, null);

    public static void Exception(Exception exception)
    {
        // "new T()" wraps an exception of the constructor; only the original one is useful.
        while (exception is TargetInvocationException { InnerException: { } cause }) exception = cause;
        Write(LogKind.Exception, $"{exception.GetType().Name}: {exception.Message}", exception.StackTrace ?? "");
    }

    /// <summary>The stack trace skips this method and its caller, so neither may be inlined.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void Write(LogKind kind, string text, string? stackTrace)
    {
        if (!Enabled) return;
        if (kind >= LogKind.Error) Interlocked.Increment(ref errorCount);
        var listeners = Written;
        if (listeners is null) return;
        stackTrace ??= kind >= LogKind.Error || TracesPlainLines ? new StackTrace(2, false).ToString().TrimEnd() : "";
        listeners(new LogEntry(kind, text, stackTrace));
    }
}
