/*
 * Packs the sample game, serves it from a local host and starts the client as a separate process
 * five times, reading the client's log to learn when it reaches each stage. The server must run
 * before the packing, because its port is written into the game's settings. The reported figures
 * are medians, so a single slow start hardly moves them. Pack and FindProject also serve other
 * benches.
 */
using System.Diagnostics;
using SampleServer;

namespace Bench;

/// <summary>
/// Starts the real client on the packed sample game. The time of the splash screen and the film doesn't count: the film is
/// removed, and the time of the splash screen is subtracted.
/// </summary>
internal static class StartBench
{
    private const int Rounds = 5;
    /// <summary>
    /// These texts are sought in the client's output in this order and must match its log messages.
    /// Reading only goes forward, so a mark logged too early is missed.
    /// </summary>
    private const string SplashShown = "SimpleLoader:", SplashOver = "播放：", LoginShown = "进入SceneLogin";

    public static void Run(Figures figures)
    {
        var folder = Directory.CreateTempSubdirectory("start").FullName;
        try
        {
            using var server = new SampleHost(Path.Combine(AppContext.BaseDirectory, "settings"), folder);
            Pack(folder, server.Web.Port);
            var times = Enumerable.Range(0, Rounds).Select(_ => Measure(folder)).ToArray();
            figures.Add("From the program's start to the splash", Figures.Median(times.Select(static t => t.ToSplash)), "s");
            figures.Add("From the program's start to the login panel, less splash and film",
                Figures.Median(times.Select(static t => t.ToLogin)), "s", 3);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// Installs the sample game in a folder. All benches share one package, in which only what has changed is packed again.
    /// </summary>
    public static void Pack(string folder, int webPort, bool withFilm = false)
    {
        var (content, package) = (Path.Combine(FindProject(), "content"), Path.Combine(FindProject(), ".build", "bench-package"));
        using var pack = Process.Start("dotnet", [Path.Combine(AppContext.BaseDirectory, "Pack.dll"), content, package]);
        pack.WaitForExit();
        if (pack.ExitCode != 0) throw new InvalidOperationException("The sample game cannot be packed; see the errors above.");
        foreach (var file in Directory.GetFiles(package, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(folder, Path.GetRelativePath(package, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            // Copying doesn't overwrite, so the target folder must not yet contain the package's
            // files.
            File.Copy(file, copy);
        }
        if (!withFilm) File.Delete(Path.Combine(folder, "CG01.mp4"));
        // The settings come from the content folder, not from the package, so the placeholder is
        // still there to be replaced, whatever port an earlier run used.
        File.WriteAllText(Path.Combine(folder, "game.txt"),
            File.ReadAllText(Path.Combine(content, "game.txt")).Replace("{web}", webPort.ToString()));
    }

    private static (double ToSplash, double ToLogin) Measure(string folder)
    {
        // A new data folder for each round keeps one start from profiting from what an earlier one
        // stored.
        var data = Directory.CreateTempSubdirectory("data").FullName;
        // The clock starts before the process, so loading the runtime counts too.
        var clock = Stopwatch.StartNew();
        using var client = Process.Start(new ProcessStartInfo(
            "dotnet", [Path.Combine(AppContext.BaseDirectory, "Client.dll"), "--package", folder, "--data", data])
        { RedirectStandardOutput = true, RedirectStandardError = true })!;
        // Errors are read and dropped, since a full pipe would block the client.
        client.BeginErrorReadLine();
        try
        {
            var splash = Await(SplashShown);
            var after = Await(SplashOver);
            // With the splash at 1 s, its end at 4 s and the login at 5.5 s, the result is 1 + 5.5
            // - 4 = 2.5 s.
            return (splash, splash + Await(LoginShown) - after);
        }
        finally
        {
            client.Kill();
            // The client must be gone before its data folder is deleted, as it may still hold
            // files there.
            client.WaitForExit();
            Directory.Delete(data, recursive: true);
        }

        double Await(string mark)
        {
            while (client.StandardOutput.ReadLine() is { } line)
                if (line.Contains(mark)) return clock.Elapsed.TotalSeconds;
            throw new InvalidOperationException($"The client ended before it logged \"{mark}\".");
        }
    }

    public static string FindProject()
    {
        // Climbs from the program's folder to the one with the solution file, so the bench must be
        // run from somewhere beneath it.
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(at.FullName, "GameClient.slnx"))) at = at.Parent!;
        return at.FullName;
    }
}
