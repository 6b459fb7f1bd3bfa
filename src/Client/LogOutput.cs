using System.Globalization;
using Engine;

namespace Client;

/// <summary>Where the engine's log goes: all lines into a file and errors to the terminal, or all to the terminal without a file.</summary>
internal sealed class LogOutput
{
    private readonly TextWriter? file;

    public LogOutput(string? path)
    {
        if (path is null) return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // The game may start itself again, and what was before belongs to it.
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
            // The game goes on without its log on a full disk or a closed terminal.
        }
    }

    private static string Describe(LogEntry line) => line.Kind == LogKind.Exception ? $"{line.Text}\n{line.StackTrace}" : line.Text;
}
