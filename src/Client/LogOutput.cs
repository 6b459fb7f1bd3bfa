using System.Globalization;
using Engine;

namespace Client;

/// <summary>
/// Writes the engine's log: all lines to a file and errors also to the terminal, or all to the terminal without a file.
/// </summary>
internal sealed class LogOutput
{
    private readonly TextWriter? file;

    public LogOutput(string? path)
    {
        if (path is null) return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // Appended, since the game may restart itself and the earlier lines belong to the same run.
        file = TextWriter.Synchronized(new StreamWriter(path, append: true) { AutoFlush = true });
    }

    public void Write(LogEntry line)
    {
        try
        {
            file?.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:HH:mm:ss.fff} {Describe(line)}"));
            if (line.Kind >= LogKind.Error) Console.Error.WriteLine(line.Text);
            else if (file is null) Console.WriteLine(line.Text);
        }
        catch (IOException)
        {
            // On a full disk or a closed terminal, the game continues without its log.
        }
    }

    private static string Describe(LogEntry line) =>
        line.Kind == LogKind.Exception ? $"{line.Text}\n{line.StackTrace}" : line.Text;
}
