using System.Diagnostics;
using GameBase.SingletonExt;
using MORV.EntityExt;

namespace Bench;

/// <summary>A frame of a whole fight, all but the drawing, for fifteen to a hundred and twenty fighters.</summary>
internal static class FightBench
{
    private const int FramesBefore = 600, Frames = 3600;
    private const int Aimed = 60;

    public static void Run(Figures figures)
    {
        var folder = Directory.CreateTempSubdirectory("fight").FullName;
        try
        {
            StartBench.Pack(folder, 0);
            var half = 0d;
            foreach (var count in new[] { 15, 30, Aimed, 120 })
            {
                var battle = new Battle(folder, count);
                var (average, longest, garbage) = Measure(battle);
                if (battle.Fighters.Any(static fighter => fighter.AICtrl!.GetCurrentState() != AIState.Combat))
                    throw new InvalidOperationException("Somebody does not fight.");
                var isAimed = count == Aimed;
                figures.Add($"{count} fighters, a frame on average", average, "ms", isAimed ? 4 : null);
                figures.Add("  in 99 frames of 100 at most", longest, "ms", isAimed ? 8 : null);
                figures.Add("  garbage a frame", garbage, "bytes", isAimed ? 2048 : null);
                if (half > 0) figures.Add($"  against {count / 2}", average / half, "times", 2.5);
                half = average;
            }
            var peace = Measure(new Battle(folder, Aimed, oneCamp: true));
            figures.Add($"{Aimed} of one camp, a frame on average", peace.Average, "ms");
            figures.Add("  garbage a frame", peace.Garbage, "bytes", 0);
        }
        finally
        {
            GameReset.All();
            Directory.Delete(folder, recursive: true);
        }
    }

    private static (double Average, double Longest, double Garbage) Measure(Battle battle)
    {
        for (var i = 0; i < FramesBefore; i++)
        {
            battle.Step();
            // Files are read beside the frames.
            Thread.Sleep(5);
        }
        var times = new double[Frames];
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            battle.Step();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        var garbage = GC.GetAllocatedBytesForCurrentThread() - before;
        Array.Sort(times);
        return (times.Average(), times[Frames * 99 / 100], (double)garbage / Frames);
    }
}
