/*
 * Passes an error on to as many as three places: the log, a kept text and the reporter delegate.
 * ReportErrorF formats its text and hands it to ReportError, which gets a stack from CallStack
 * only while EnableLog is on; otherwise the reporter receives null for it. SaveLastErrorToFile
 * writes the text kept by the latest report made while KeepLastError was on.
 */
using System.Diagnostics;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;

/// <summary>Reports failures that the game survives to the crash-report service.</summary>
public static class ErrorReport
{
    /// <summary>
    /// Skips the frames of CallStack and ReportError, so that the stack starts at ReportError's
    /// caller. Both are kept from inlining, since a missing frame would shift the count.
    /// </summary>
    private const int OwnFrames = 2;

    private static readonly bool resets = GameReset.Join(static () =>
        (Reporter, EnableLog, KeepLastError, lastError) = (null, false, false, ""));
    private static string lastError = "";

    /// <summary>
    /// Gets a report's name, message and stack. The crash-report service sets it; without it, reports are dropped.
    /// </summary>
    public delegate void HandledErrorReporter(string name, string message, string? stack);

    public static HandledErrorReporter? Reporter { get; set; }

    /// <summary>Whether to log each report with the caller's stack, too.</summary>
    public static bool EnableLog { get; set; }

    /// <summary>Whether to keep the last report for <see cref="SaveLastErrorToFile"/>.</summary>
    public static bool KeepLastError { get; set; }

    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void ReportError(string text, bool hasStack)
    {
        var stack = EnableLog ? CallStack() : null;
        // The text goes in as an argument, so braces in it aren't read as placeholders.
        if (stack is not null)
            GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "ErrorReport::{0}\n{1}", text, stack);
        if (KeepLastError) lastError = text;
        Reporter?.Invoke("ReportError", text, stack);
    }

    public static void ReportErrorF(string format, bool hasStack, params object?[] args) =>
        ReportError(string.Format(NumberText.Provider, format, args), hasStack);

    public static void SaveLastErrorToFile(bool append)
    {
        var path = Path.Combine(AppFolders.Persistent, "ErrorReport.txt");
        var time = Clock.UtcNow.ToLocalTime().ToString("MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
        // StreamWriter creates a missing file, but not a missing folder.
        Directory.CreateDirectory(AppFolders.Persistent);
        using (var file = new StreamWriter(path, append)) file.Write($"{time}\n{lastError}");
        GameLogManager.Instance.LogFormat(GameLogDefine.Default, "Write error report to local file {0}", path);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static string CallStack()
    {
        var text = new StringBuilder();
        foreach (var frame in new StackTrace(OwnFrames, fNeedFileInfo: true).GetFrames())
        {
            // Frames without a method or a declaring type are left out, so the text can have fewer
            // lines than the stack has frames.
            if (frame.GetMethod() is not { DeclaringType: { } type } method) continue;
            if (text.Length > 0) text.Append('\n');
            if (!string.IsNullOrEmpty(type.Namespace)) text.Append(type.Namespace).Append('.');
            var parameters = string.Join(", ", method.GetParameters().Select(parameter => parameter.ParameterType.Name));
            text.Append($"{type.Name}:{method.Name}({parameters})");
            // Without debug symbols there is no file name, and the line ends after the parameters,
            // as in `Game.Shop:Buy(Int32)`.
            if (frame.GetFileName() is { } file) text.Append($" (at {file.Replace('\\', '/')}:{frame.GetFileLineNumber()})");
        }
        return text.ToString();
    }
}
