using System.Globalization;

/// <summary>
/// Keeps errors for the developers, in a file of the persistent folder. Each is kept once a run, and not more than a hundred.
/// </summary>
[ForScripts]
public static class CrashReport
{
    private const int MostReports = 100;
    private const int LargestFile = 1 << 20;

    private static readonly Lock Guard = new();
    private static readonly HashSet<string> Known = [];
    private static readonly Dictionary<string, string> SceneData = [];
    private static string file = "";
    private static string app = "";
    private static LogKind reportLevel = LogKind.Exception;

    /// <summary>Also writes each report to the log.</summary>
    public static bool IsDebug { get; set; }

    public static string AppVersion { get; set; } = "";

    public static string UserId { get; set; } = "";

    /// <summary>What the player was doing.</summary>
    public static string SceneTag { get; set; } = "";

    /// <summary>Closes the client after a report.</summary>
    public static bool QuitsAfterReport { get; set; }

    /// <summary>Begins to keep reports, and log lines from the level on.</summary>
    /// <param name="appId">Under which the developers find them.</param>
    public static void Start(string appId, LogKind level)
    {
        lock (Guard)
        {
            (app, reportLevel) = (appId, level);
            file = AppFolders.Persistent + "/crashes.txt";
            if (new FileInfo(file) is { Exists: true, Length: > LargestFile }) File.Delete(file);
            Known.Clear();
        }
        // Tests start the client more than once in a process.
        EngineLog.Written -= Hear;
        EngineLog.Written += Hear;
        ErrorReport.Reporter = Report;
    }

    /// <summary>Also keeps what ends the process.</summary>
    public static void CatchUnhandled() => AppDomain.CurrentDomain.UnhandledException += static (_, failure) =>
    {
        if (failure.ExceptionObject is Exception exception) Report("Unhandled", exception.Message, exception.StackTrace);
    };

    public static void AddSceneData(string key, string value)
    {
        lock (Guard) SceneData[key] = value;
    }

    /// <summary>Any thread may report.</summary>
    public static void Report(string name, string message, string? stack)
    {
        lock (Guard)
        {
            if (file.Length == 0 || Known.Count >= MostReports || !Known.Add(name + WithoutTime(message))) return;
            var data = string.Concat(SceneData.Select(static d => $" {d.Key}={d.Value}"));
            var time = Clock.UtcNow.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
            try
            {
                File.AppendAllText(file, $"{time} {app} {AppVersion} {UserId} {SceneTag}{data}\n{name}: {message}\n{stack}\n\n");
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // Logging this would report it again.
            }
        }
        if (IsDebug) EngineLog.Info($"Reported {name}: {message}");
        if (QuitsAfterReport) GameWindow.AskToClose();
    }

    /// <summary>The game's log lines begin with it in brackets, which makes no new error of an old one.</summary>
    private static string WithoutTime(string message) => message.StartsWith('[') ? message[(message.IndexOf(']') + 1)..] : message;

    private static void Hear(LogEntry entry)
    {
        if (entry.Kind >= reportLevel) Report("Log", entry.Text, entry.StackTrace);
    }
}
