/*
 * Gathers log entries in memory and appends them to a text file in the persistent folder. OnCreate
 * deletes an earlier file, OnEnable subscribes Keep to the engine's log, and OnStep writes what
 * Keep has gathered and empties the buffer. If writing fails, the text stays for another try in a
 * later step.
 */
using System.Text;

/// <summary>
/// Writes the main thread's log lines with their stacks to a file, once a frame. The flag `IsRecordLog` of "game.txt"
/// switches it on.
/// </summary>
public sealed class RecordLog : Component
{
    /// <summary>
    /// Limits how long unwritten text can pile up: failures 1 to 29 keep the buffer, the 30th drops
    /// it and the count starts again from 0.
    /// </summary>
    private const int MostTries = 30;

    private readonly StringBuilder mWriteTxt = new();
    /// <summary>
    /// The thread that constructs the component. Keep ignores entries from other threads, as the
    /// buffer has no lock.
    /// </summary>
    private readonly Thread mainThread = Thread.CurrentThread;
    private RecordLogLvl _recordLogLvl = RecordLogLvl.Log;
    private int failedTries;
    private bool isReporting, hasReported;

    private static string outpath => Path.Combine(AppFolders.Persistent, "outlog.txt");

    public void SetRecordLvl(RecordLogLvl recordLogLvl) => _recordLogLvl = recordLogLvl;

    protected override void OnCreate()
    {
        try
        {
            Directory.CreateDirectory(AppFolders.Persistent);
            File.Delete(outpath);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            ReportFailure(exception);
        }
    }

    protected override void OnEnable()
    {
        EngineLog.Written += Keep;
        EngineLog.TracesPlainLines = true;
    }

    protected override void OnDisable()
    {
        EngineLog.Written -= Keep;
        EngineLog.TracesPlainLines = false;
    }

    protected override void OnStep()
    {
        if (mWriteTxt.Length == 0) return;
        try
        {
            // A new file starts with the byte-order mark.
            using (var file = new StreamWriter(outpath, append: true, Encoding.UTF8)) file.Write(mWriteTxt);
            // Lets a failure after a successful write be reported anew.
            hasReported = false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            ReportFailure(exception);
            if (++failedTries < MostTries) return;
        }
        mWriteTxt.Clear();
        failedTries = 0;
    }

    private void Keep(LogEntry entry)
    {
        if (isReporting || Thread.CurrentThread != mainThread || !Admits(entry.Kind)) return;
        mWriteTxt.Append(entry.Text).Append('\n').Append(entry.StackTrace).Append('\n');
    }

    /// <summary>
    /// Values outside the enum admit everything, too.
    /// </summary>
    private bool Admits(LogKind kind) => _recordLogLvl switch
    {
        RecordLogLvl.Error => kind == LogKind.Error,
        RecordLogLvl.Log => kind != LogKind.Warning,
        _ => true,
    };

    /// <summary>Reports the failure once, and not to the file that can't be written.</summary>
    private void ReportFailure(Exception exception)
    {
        if (hasReported) return;
        // While isReporting is set, Keep ignores the error logged below, which would otherwise
        // land in the buffer.
        hasReported = isReporting = true;
        EngineLog.Error($"The log cannot be recorded in {outpath}: {exception.Message}");
        isReporting = false;
    }
}
