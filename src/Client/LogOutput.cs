using System.Globalization;
using System.Text.RegularExpressions;
using Engine;

namespace Client;

/// <summary>
/// Writes the engine's log: all lines to a file and each error once to the terminal too, or all to the terminal without a file.
/// </summary>
internal sealed partial class LogOutput
{
    /// <summary>After so many different errors, the terminal may repeat one.</summary>
    private const int MostKept = 1000;

    private readonly TextWriter? file;
    private readonly HashSet<string> shown = [];

    public LogOutput(string? path)
    {
        if (path is null) return;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            // Appended, since the game may restart itself and the earlier lines belong to the same run.
            file = TextWriter.Synchronized(new StreamWriter(path, append: true) { AutoFlush = true });
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The log appears here, since its file cannot be written: {exception.Message}");
        }
    }

    public void Write(LogEntry line)
    {
        if (file is not null)
            Write(file, string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:HH:mm:ss.fff} {Describe(line)}"));
        if (line.Kind < LogKind.Error)
        {
            if (file is null) Write(Console.Out, line.Text);
            return;
        }
        var text = line.Text + PlaceOf(line);
        if (file is null || IsNew(text)) Write(Console.Error, text);
    }

    /// <summary>An error of every frame would bury all others in the terminal. The file has them all.</summary>
    private bool IsNew(string text)
    {
        lock (shown)
        {
            if (shown.Count == MostKept) shown.Clear();
            return shown.Add(TimeOfDay().Replace(text, ""));
        }
    }

    /// <summary>The core's lines begin with the time.</summary>
    [GeneratedRegex(@"\d+:\d\d:\d\d")]
    private static partial Regex TimeOfDay();

    /// <summary>A full disk or a closed terminal stops neither the game nor the lines that go elsewhere.</summary>
    private static void Write(TextWriter output, string text)
    {
        try
        {
            output.WriteLine(text);
        }
        catch (IOException) { }
    }

    /// <summary>The line of the game's code that an exception came from; the file has the whole way there.</summary>
    private static string PlaceOf(LogEntry line)
    {
        if (line.Kind != LogKind.Exception) return "";
        var calls = line.StackTrace.Split('\n');
        return "\n" + (Array.Find(calls, static call => call.Contains(".cs:")) ?? calls[0]);
    }

    private static string Describe(LogEntry line) =>
        line.Kind == LogKind.Exception ? $"{line.Text}\n{line.StackTrace}" : line.Text;
}
