using System.Globalization;
using Engine;

namespace Client;

/// <summary>
/// Writes the engine's log: all lines to a file and each error once to the terminal too, or all to the terminal without a file.
/// </summary>
internal sealed class LogOutput
{
    private readonly TextWriter? file;
    private readonly HashSet<string> shown = [];

    public LogOutput(string? path)
    {
        if (path is null) return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // Appended, since the game may restart itself and the earlier lines belong to the same run.
        file = TextWriter.Synchronized(new StreamWriter(path, append: true) { AutoFlush = true });
    }

    public void Write(LogEntry line)
    {
        if (file is not null)
            Write(file, string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:HH:mm:ss.fff} {Describe(line)}"));
        if (line.Kind < LogKind.Error && file is null) Write(Console.Out, line.Text);
        if (line.Kind >= LogKind.Error && (file is null || IsNew(line.Text))) Write(Console.Error, line.Text);
    }

    /// <summary>An error of every frame would bury all others in the terminal. The file has them all.</summary>
    private bool IsNew(string text)
    {
        lock (shown) return shown.Add(text);
    }

    /// <summary>A full disk or a closed terminal stops neither the game nor the lines that go elsewhere.</summary>
    private static void Write(TextWriter output, string text)
    {
        try
        {
            output.WriteLine(text);
        }
        catch (IOException) { }
    }

    private static string Describe(LogEntry line) =>
        line.Kind == LogKind.Exception ? $"{line.Text}\n{line.StackTrace}" : line.Text;
}
