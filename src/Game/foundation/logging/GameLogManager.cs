/// <summary>
/// The core's logger with channels. Lines and warnings are only written while the main switch is on, errors always. It can be
/// used on any thread.
/// </summary>
public sealed partial class GameLogManager
{
    private readonly HashSet<string> m_DictEnabledLog = [];

    private GameLogManager() { }

    public static GameLogManager Instance { get; } = new();

    private static readonly bool resets = GameReset.Join(static () => Instance.IsEnableLog = false);

    /// <summary>The main switch.</summary>
    public bool IsEnableLog { get; set; }

    /// <summary>Always false, since the recorder of the engine's log does the recording.</summary>
    public bool IsRecordLogs
    {
        get => false;
        set { }
    }

    public void Log(string name, object? message)
    {
        if (IsEnableLog) EngineLog.Info(MsgWithHeadInfo("Log", name, message));
    }

    public void Log(string name, object? message, Color color)
    {
        if (IsEnableLog) EngineLog.Info(MsgWithColor(color, MsgWithHeadInfo("Log", name, message)));
    }

    public void LogFormat(string name, string format, params object?[] args)
    {
        if (IsEnableLog) EngineLog.Info(Format(MsgWithHeadInfo("Log", name, format), args));
    }

    public void LogFormat(string name, Color color, string format, params object?[] args)
    {
        if (IsEnableLog) EngineLog.Info(Format(MsgWithColor(color, MsgWithHeadInfo("Log", name, format)), args));
    }

    public void LogWarning(string name, object? message)
    {
        if (IsEnableLog) EngineLog.Warning(MsgWithHeadInfo("LogWarning", name, message));
    }

    public void LogWarningFormat(string name, string format, params object?[] args)
    {
        if (IsEnableLog) EngineLog.Warning(Format(MsgWithHeadInfo("LogWarning", name, format), args));
    }

    public void LogError(string name, object? message) => EngineLog.Error(MsgWithHeadInfo("LogError", name, message));

    public void LogErrorFormat(string name, string format, params object?[] args) =>
        EngineLog.Error(Format(MsgWithHeadInfo("LogError", name, format), args));

    public string MsgWithHeadInfo(string tag, string name, object? msg) =>
        StringUtils.SafeFormat("[{0}][{1}][{2}]：{3}", LogLine.Now, tag, name, msg);

    public string MsgWithColor(Color color, string msg) => LogLine.Coloured(ColorUtils.Instance.ColorToString(color), msg);

    /// <summary>Stores whether a channel is on, which has no effect: only the main switch counts.</summary>
    public void SetLogEnabled(string name, bool enabled)
    {
        if (enabled) m_DictEnabledLog.Add(name);
        else m_DictEnabledLog.Remove(name);
    }

    public bool IsLogEnabled(string name) => IsEnableLog;

    /// <summary>Fills the whole line including its head. Throws in the caller if the format doesn't fit the arguments.</summary>
    private static string Format(string line, object?[] args) => string.Format(NumberText.Provider, line, args);
}
