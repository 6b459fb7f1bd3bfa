/*
 * Checks what LogOutput sends to the terminal by swapping Console's streams for string writers.
 * The old error stream is kept from construction on; Dispose puts it back after each test, resets
 * the clock and deletes the folder.
 */
using Client;
using GameBase.LogExt;

namespace Tours;

public sealed class LogOutputTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("log").FullName;
    private readonly TextWriter terminal = Console.Error;

    public void Dispose()
    {
        Console.SetError(terminal);
        Clock.UtcSource = null;
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Also when it tells the time.</summary>
    [Fact]
    public void An_error_of_every_frame_appears_once_in_the_terminal()
    {
        var shown = new StringWriter();
        Console.SetError(shown);
        var output = new LogOutput(Path.Combine(folder, "play.log"));
        EngineLog.Written += output.Write;
        for (var i = 0; i < 3; i++)
        {
            // Each turn is a second later, so the entries differ in their time alone.
            Clock.UtcSource = () => DateTime.UnixEpoch.AddSeconds(i);
            GameLogManager.Instance.LogError("Scene", "the row 5 is missing");
        }
        GameLogManager.Instance.LogError("Scene", "the row 6 is missing");
        EngineLog.Written -= output.Write;
        // Two hits cut the text into three pieces.
        Assert.Equal(2, shown.ToString().Split("is missing").Length - 1);
    }

    [Fact]
    public void A_log_that_cannot_be_written_appears_in_the_terminal()
    {
        Console.SetError(new StringWriter());
        var shown = new StringWriter();
        var output = Console.Out;
        Console.SetOut(shown);
        // A folder cannot be opened as a log file, which forces the failure.
        new LogOutput(folder).Write(new LogEntry(LogKind.Info, "a line", ""));
        Console.SetOut(output);
        Assert.Contains("a line", shown.ToString());
    }
}
