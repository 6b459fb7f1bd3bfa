using System.Diagnostics;

namespace GameBase.LogExt;

/// <summary>The logger with levels for start-up and connection. It can be used on any thread.</summary>
public static class Log
{
    public const int TRACE = 5;
    public const int DEBUG = 6;
    public const int INFO = 7;
    public const int WARN = 8;
    public const int RECORD = 9;
    public const int EXCEPTION = 10;
    public const int ERROR = 11;

    private const string OpenChannelKey = "openChannel";

    private static int _openChannel = -1;

    /// <summary>Lines below this level aren't written.</summary>
    public static int LogLevel { get; set; } = TRACE;

    /// <summary>The channel whose <see cref="LogOnce"/> lines are written. A change takes effect at the next start.</summary>
    public static int openChannel
    {
        get
        {
            if (_openChannel < 0) _openChannel = Math.Max(Preferences.GetInt(OpenChannelKey), 0);
            return _openChannel;
        }
        set => Preferences.Set(OpenChannelKey, value);
    }

    public static void Trace(object? message)
    {
        if (TRACE >= LogLevel) EngineLog.Info(Line(message));
    }

    public static void Debug(object? message)
    {
        if (DEBUG >= LogLevel) EngineLog.Info(Line(message));
    }

    public static void InfoVO(object? message)
    {
        if (INFO >= LogLevel) EngineLog.Info(Line(message));
    }

    public static void Warn(object? message)
    {
        if (WARN >= LogLevel) EngineLog.Warning(Line(message));
    }

    public static void Record(object? message)
    {
        if (RECORD >= LogLevel) EngineLog.Info(Line(message));
    }

    public static void Exception(Exception exception)
    {
        if (EXCEPTION >= LogLevel) EngineLog.Exception(exception);
    }

    public static void Error(object? message)
    {
        if (ERROR >= LogLevel) EngineLog.Error(Line(message));
    }

    public static void LogWithColor(object? msg, Color color) => LogWithColor(msg, ColorUtils.Instance.ColorToString(color));

    /// <summary>Adds colour only in a developer's log viewer, since other logs would show the mark-up.</summary>
    public static void LogWithColor(object? msg, object? strColor)
    {
        var text = LogLine.TextOf(msg);
        EngineLog.Info(Debugger.IsAttached ? LogLine.Coloured(LogLine.TextOf(strColor), text) : text);
    }

    /// <summary>Writes only for the open channel, in one of eight colours: one bit each for red, green and blue.</summary>
    public static void LogOnce(object? msg, int channel, int iColor)
    {
        if (channel != openChannel) return;
        var bits = Math.Clamp(iColor, 0, 7);
        LogWithColor(msg, new Color(bits >> 2 & 1, bits >> 1 & 1, bits & 1));
    }

    private static string Line(object? message) => $"{LogLine.Now}\t\t\t\t#{LogLine.TextOf(message)}";
}
