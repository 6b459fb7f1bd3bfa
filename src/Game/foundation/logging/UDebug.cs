using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Text;

namespace GameBase.DebugExt;

/// <summary>The scripts' debug log, whose outputs can be switched off, and access to the call stack.</summary>
[ForScripts]
public static class UDebug
{
    private const int MostBreaks = 4;

    public static bool _enabled = true;
    public static bool showCallStackEnabled = true;

    private static readonly bool resets = GameReset.Join(static () => enabled = true);
    private static readonly int _IgnoreCount = 0;

    private static Action<string> _Log = EngineLog.Info;
    private static Action<string> _LogWarning = EngineLog.Warning;
    private static Action<string> _LogError = EngineLog.Error;
    private static Action<Exception> _LogException = EngineLog.Exception;

    /// <summary>When off, the four log methods are silent, but <see cref="Print(object?)"/> isn't.</summary>
    public static bool enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            _Log = value ? EngineLog.Info : static _ => { };
            _LogWarning = value ? EngineLog.Warning : static _ => { };
            _LogError = value ? EngineLog.Error : static _ => { };
            _LogException = value ? EngineLog.Exception : static _ => { };
        }
    }

    public static void Log(object? message) => _Log(LogLine.TextOf(message));

    public static void LogWarning(object? message) => _LogWarning(LogLine.TextOf(message));

    public static void LogError(object? message) => _LogError(LogLine.TextOf(message));

    public static void LogException(Exception e) => _LogException(e);

    /// <summary>Braces in the text are no placeholders.</summary>
    public static void Print(string? arg) => EngineLog.Info(arg ?? "");

    public static void Print(object? arg) => EngineLog.Info(LogLine.TextOf(arg));

    public static void Print(string format, params object?[] args) => EngineLog.Info(SafeFormat(format, args));

    /// <summary>The formatted text; empty if an argument is missing or the format is invalid.</summary>
    public static string SafeFormat(string? format, params object?[]? args)
    {
        if (format is null || args is null) return "";
        try
        {
            return string.Format(NumberText.Provider, format, args);
        }
        catch (Exception)
        {
            return "";
        }
    }

    /// <summary>Logs where a condition didn't hold, and stops there if a debugger is attached.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void Assert(bool condition, string assertString = "")
    {
        if (condition) return;
        var caller = new StackFrame(1, needFileInfo: true);
        EngineLog.Info($"Filename: {caller.GetFileName()}\nMethod: {caller.GetMethod()}\nLine: {caller.GetFileLineNumber()}");
        if (_IgnoreCount <= MostBreaks) BreakPoint();
    }

    /// <summary>The caller's stack without its first frames, one line for each frame.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static string GetCallStack(int skipFrame = 0)
    {
        var text = new StringBuilder();
        foreach (var frame in new StackTrace(1 + Math.Max(skipFrame, 0), fNeedFileInfo: true).GetFrames())
            text.Append($"{frame.GetMethod()}(at {frame.GetFileName()}: {frame.GetFileLineNumber()})\n");
        return text.ToString();
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static int GetCallStackSize() => new StackTrace(1, fNeedFileInfo: false).FrameCount;

    public static void BreakPoint() => GameLogManager.Instance.DebugBreak();

    public static void ShowCallStack() { }

    public static void MessageBox(string s) { }

    public static void LogEx(object? message, params object?[] args) { }

    public static void LogWarningEx(object? message, params object?[] args) { }

    public static void LogErrorEx(object? message, params object?[] args) { }
}
