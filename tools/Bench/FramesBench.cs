/*
 * Builds the client, starts a sample server and packs the game data for its port into a temporary
 * folder. The client then runs as a child process several times; each run writes its frame times
 * to a text file, which is read back into Frame records and reported for each place the frames
 * name. The garbage figure comes last and is taken inside this process, with the same package. The
 * server therefore has to live through all the runs, and it is disposed before the folder it was
 * given is deleted.
 */
using System.Diagnostics;
using System.Globalization;
using Engine;
using SampleServer;

namespace Bench;

/// <summary>
/// What a player sees: the real client plays by itself through town, talk and first fight, as `./play --shots` does, and notes
/// how long each frame takes. Without a graphics card nearly all of that is drawing.
/// </summary>
internal static class FramesBench
{
    /// <summary>
    /// Passed to the client, which ends by itself after this time; Play just waits for its exit.
    /// </summary>
    private const int Seconds = 60;
    /// <summary>
    /// Aim in milliseconds for the median update of a frame. It is applied to the run on all cores,
    /// the one with an empty suffix.
    /// </summary>
    private const double Update = 1.5;

    public static void Run(Figures figures)
    {
        var folder = Directory.CreateTempSubdirectory("frames").FullName;
        var client = Path.Combine(StartBench.FindProject(), ".build", "bench-client");
        try
        {
            Publish(client);
            using var server = new SampleHost(Path.Combine(AppContext.BaseDirectory, "settings"), folder);
            // The package is made for the server's port, so the server has to exist before
            // packing.
            StartBench.Pack(folder, server.Web.Port, withFilm: true);
            // At the first start the graphics driver compiles and stores its programs.
            Play(client, folder, "first start");
            Add(figures, Play(client, folder, "all cores"), "", 13, longest: 50);
            Add(figures, Play(client, folder, "four cores", "taskset", "-c", "0-3"), " with four cores", 25, longest: 60);
            MeasureGarbage(figures, folder);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// Compiled ahead, as `./play` does it: otherwise the longest frames would be those that wait for the compiler.
    /// </summary>
    private static void Publish(string into) => Finish(Process.Start("dotnet",
        ["publish", Path.Combine(StartBench.FindProject(), "src", "Client"), "-c", "Release", "-o", into, "-v", "quiet",
            "-nologo", "-p:PublishReadyToRun=true"]));

    /// <summary>Plays with a new account and returns all frames.</summary>
    private static Frame[] Play(string client, string package, string account, params string[] starter)
    {
        // A fresh folder for each run keeps saved data of one run out of the next. The log lies in
        // it too and vanishes with it, even when the run fails.
        var data = Directory.CreateTempSubdirectory("data").FullName;
        try
        {
            var times = Path.Combine(data, "times.txt");
            string[] command =
            [
                .. starter, "dotnet", Path.Combine(client, "Client.dll"), "--package", package, "--data", data,
                "--log", Path.Combine(data, "log.txt"), "--times", times, "--seconds", $"{Seconds}", "--account", account,
            ];
            // A starter becomes the program itself and the client its argument, as in "taskset -c
            // 0-3 dotnet Client.dll ..."; without one, dotnet comes first.
            Finish(Process.Start(command[0], command[1..]));
            return [.. File.ReadLines(times).Select(Frame.Read)];
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    /// <summary>
    /// Waits for the end and turns any exit code but zero into an exception, so a failed build or
    /// run ends the bench before its times are read.
    /// </summary>
    private static void Finish(Process process)
    {
        using (process)
        {
            process.WaitForExit();
            if (process.ExitCode != 0)
                throw new InvalidOperationException(
                    $"{process.StartInfo.FileName} ended with {process.ExitCode}; see the errors above.");
        }
    }

    /// <summary>
    /// Reports one run, place by place. The suffix names the run, and an empty one also switches on
    /// the aim for the update.
    /// </summary>
    private static void Add(Figures figures, Frame[] frames, string where, double aim, double longest)
    {
        foreach (var place in frames.GroupBy(static frame => frame.Place))
        {
            // Sorted upwards, so a position is a rank: of 1000 frames, index 500 is the middle,
            // 990 the 99 of 100 and 999 the longest. Up to 100 frames the last two are the same
            // frame. A group has at least one frame, so the indexing holds.
            double[] whole = [.. place.Select(static frame => frame.Whole).Order()];
            figures.Add($"{place.Key}{where}: the middle one of {whole.Length} frames", whole[whole.Length / 2], "ms",
                place.Key == "talk" ? null : aim);
            figures.Add("  99 of 100 take at most", whole[whole.Length * 99 / 100], "ms");
            figures.Add("  the longest", whole[^1], "ms", longest);
            figures.Add("  of the middle one its update", Bench.Figures.Median(place.Select(static frame => frame.Update)), "ms",
                where == "" ? Update : null);
        }
    }

    /// <summary>The hero stands in the town, a minute after arriving.</summary>
    private static void MeasureGarbage(Figures figures, string package)
    {
        const int frames = 300;
        GameWindow.Open("Bench", smoothEdges: false);
        using var game = new PlayedGame(package);
        // 3600 steps are a minute at 60 frames a second.
        for (var i = 0; i < 3600; i++) World.StepUnseen();
        var garbage = new double[frames];
        // The 300 frames below zero are shown but not noted, so that what is allocated once at the
        // first drawing stays out of the average.
        for (var i = -frames; i < frames; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            GameWindow.ShowFrame(1 / 60f);
            if (i >= 0) garbage[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        figures.Add("garbage of a frame in town, a minute after arriving", garbage.Average(), "bytes", 2048);
        GameWindow.Close();
    }

    private readonly record struct Frame(string Place, double Update, double Whole)
    {
        /// <summary>
        /// Takes "town 1.25 14.5" apart at the spaces; further fields are ignored, and fewer than
        /// three throw with the line as the message. The invariant culture keeps the point as
        /// decimal sign on every system.
        /// </summary>
        public static Frame Read(string line) => line.Split(' ') is [var place, var update, var whole, ..]
            ? new Frame(
                place, double.Parse(update, CultureInfo.InvariantCulture), double.Parse(whole, CultureInfo.InvariantCulture))
            : throw new FormatException(line);
    }
}
