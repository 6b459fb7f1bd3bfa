using System.Diagnostics;
using Tours.Scenes;

namespace Tours.Desktop;

/// <summary>
/// A program in a window of its own that can be asked what stands where. Nothing but the screen's mouse and keys moves it.
/// </summary>
internal sealed class WatchedProgram : IDisposable
{
    private readonly Process process;

    /// <param name="scene">A test scene, or the folder of a packaged game.</param>
    /// <param name="scale">How much larger than usual the player has made everything on the screen.</param>
    public WatchedProgram(VirtualScreen screen, string scene, int scale = 1)
    {
        process = Process.Start(new ProcessStartInfo("dotnet", [typeof(WatchedProgram).Assembly.Location, "--watched", scene])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            Environment = { ["DISPLAY"] = screen.Name, ["SDL_VIDEO_X11_SCALING_FACTOR"] = $"{scale}" },
        })!;
    }

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }

    /// <summary>The middle of an element in pixels from the upper left, once it is there.</summary>
    public (int X, int Y) Find(string path) => Place("where " + path);

    /// <summary>The middle of an element that shows a text.</summary>
    public (int X, int Y) FindText(string text) => Place("label " + text);

    /// <summary>Asks until an element shows a text.</summary>
    public void AwaitText(string path, string text) => Await("text " + path, answer => answer == text);

    /// <summary>Keeps a picture of the next frame.</summary>
    public void Save(string picture)
    {
        var file = Path.Combine(SceneHost.PictureFolder, picture + ".png");
        File.Delete(file);
        Await("save " + file, static answer => answer.Length > 0);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(file), 20_000));
    }

    /// <summary>Sends a signal by its name without "SIG". The shell can do it by itself; a small system has no such program.</summary>
    public void Send(string signal) => Process.Start("sh", ["-c", $"kill -s {signal} {process.Id}"])!.WaitForExit();

    /// <summary>The program's exit code; null if it has not ended within these seconds.</summary>
    public int? AwaitEnd(int seconds = 10) => process.WaitForExit(seconds * 1000) ? process.ExitCode : null;

    private (int X, int Y) Place(string question)
    {
        var place = Await(question, static answer => answer.Length > 0).Split(' ');
        return (int.Parse(place[0]), int.Parse(place[1]));
    }

    private string Await(string question, Predicate<string> isRight)
    {
        var clock = Stopwatch.StartNew();
        while (true)
        {
            process.StandardInput.WriteLine(question);
            var answer = process.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The program has ended.");
            if (isRight(answer)) return answer;
            Assert.True(clock.Elapsed.TotalSeconds < 60, $"{question}: {answer}");
            Thread.Sleep(50);
        }
    }
}
