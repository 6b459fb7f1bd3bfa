using System.Globalization;

/// <summary>
/// Writes errors to a file in the persistent folder for the developers. Each error is written once a run, up to a hundred.
/// </summary>
[ForScripts]
public static class CrashReport
{
    private const int MostReports = 100;
    private const int LargestFile = 1 << 20;

    private static readonly Lock Guard = new();
    private static readonly HashSet<string> Known = [];
    private static string file = "";
    private static string app = "";
    private static LogKind reportLevel = LogKind.Exception;

    /// <summary>Whether to write each report to the log, too.</summary>
    public static bool IsDebug { get; set; }

    public static string AppVersion { get; set; } = "";

    public static string UserId { get; set; } = "";

    /// <summary>What the player is doing, such as the present scene.</summary>
    public static string SceneTag { get; set; } = "";

    /// <summary>Whether to close the client after a report.</summary>
    public static bool QuitsAfterReport { get; set; }

    /// <summary>Starts to write reports, including log lines from the given level on.</summary>
    /// <param name="appId">The name under which developers find the reports.</param>
    public static void Start(string appId, LogKind level)
    {
        lock (Guard)
        {
            (app, reportLevel) = (appId, level);
            file = AppFolders.Persistent + "/crashes.txt";
            Known.Clear();
            try
            {
                if (new FileInfo(file) is { Exists: true, Length: > LargestFile }) File.Delete(file);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // The client starts all the same. New reports are written behind the old ones, if possible.
            }
        }
        // Tests start the client several times in a process.
        EngineLog.Written -= ReportEntry;
        EngineLog.Written += ReportEntry;
        ErrorReport.Reporter = Report;
    }

    /// <summary>Also reports exceptions that end the process.</summary>
    public static void CatchUnhandled() => AppDomain.CurrentDomain.UnhandledException += static (_, failure) =>
    {
        if (failure.ExceptionObject is Exception exception) Report("Unhandled", exception.Message, exception.StackTrace);
    };

    /// <summary>Can be called from any thread.</summary>
    public static void Report(string name, string message, string? stack)
    {
        lock (Guard)
        {
            if (file.Length == 0 || Known.Count >= MostReports || !Known.Add(name + WithoutTime(message))) return;
            var time = Clock.UtcNow.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
            try
            {
                File.AppendAllText(file, $"{time} {app} {AppVersion} {UserId} {SceneTag}\n{name}: {message}\n{stack}\n\n");
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // Logging this exception would report it again.
            }
        }
        if (IsDebug) EngineLog.Info($"Reported {name}: {message}");
        if (QuitsAfterReport) GameWindow.AskToClose();
    }

    /// <summary>The game's log lines start with the time in brackets, which must not make a repeated error look new.</summary>
    private static string WithoutTime(string message) =>
        message.StartsWith('[') ? message[(message.IndexOf(']') + 1)..] : message;

    private static void ReportEntry(LogEntry entry)
    {
        if (entry.Kind >= reportLevel) Report("Log", entry.Text, entry.StackTrace);
    }
}
