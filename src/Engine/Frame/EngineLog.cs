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
/// One line of the engine's log. The stack trace is that of the exception, or of the caller for errors and recorders.
/// </summary>
public readonly record struct LogEntry(LogKind Kind, string Text, string StackTrace);

/// <summary>The one log that everything ends in. Lines may come from any thread.</summary>
public static class EngineLog
{
    private static int errorCount;

    /// <summary>While off, nothing reaches the log, errors included.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>Stack traces cost much, so plain lines carry one only while they are recorded.</summary>
    public static bool TracesPlainLines { get; set; }

    /// <summary>Errors and exceptions so far: an automatic run fails when there were any.</summary>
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
        // "new T()" wraps what a constructor throws, and the wrapping says nothing.
        while (exception is TargetInvocationException { InnerException: { } cause }) exception = cause;
        Write(LogKind.Exception, $"{exception.GetType().Name}: {exception.Message}", exception.StackTrace ?? "");
    }

    /// <summary>The trace leaves out this method and the one that called it, so neither may be inlined.</summary>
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
