using System.Diagnostics;
using Engine;
using GameBase.SingletonExt;
using MORV.EntityExt;

namespace Bench;

/// <summary>The time of a frame in a whole fight without the drawing, for 15 to 120 fighters.</summary>
internal static class FightBench
{
    private const int FramesBefore = 600, Frames = 3600;
    private const int Aimed = 60;

    /// <summary>Several fights, since the cost of a single one depends on its first hits.</summary>
    private const int Fights = 10;

    public static void Run(Figures figures)
    {
        var folder = Directory.CreateTempSubdirectory("fight").FullName;
        try
        {
            StartBench.Pack(folder, 0);
            // The first fights don't count, since each of them runs code for the first time.
            for (var seed = 1; seed <= 3; seed++) Figures.WarmUp(new Battle(folder, Aimed, seed).Step);
            var half = 0d;
            foreach (var count in new[] { 15, 30, Aimed, 120 })
            {
                var (average, longest, garbage) = Measure([.. Enumerable.Range(1, Fights).Select<int, Func<Battle>>(
                    seed => () => new Battle(folder, count, seed))]);
                var isAimed = count == Aimed;
                figures.Add($"{count} fighters, a frame on average", average, "ms", isAimed ? 4 : null);
                figures.Add("  in 99 frames of 100 at most", longest, "ms", isAimed ? 8 : null);
                figures.Add("  garbage a frame", garbage, "bytes", isAimed ? 2048 : null);
                if (half > 0) figures.Add($"  against {count / 2}", average / half, "times", 2.5);
                half = average;
            }
            var oneCamp = Measure(() => new Battle(folder, Aimed, oneCamp: true));
            figures.Add($"{Aimed} fighters of one camp, a frame on average", oneCamp.Average, "ms");
            figures.Add("  garbage a frame", oneCamp.Garbage, "bytes", 1);
        }
        finally
        {
            Clock.RealTimeSource = null;
            GameReset.All();
            Directory.Delete(folder, recursive: true);
        }
    }

    private static (double Average, double Longest, double Garbage) Measure(params Func<Battle>[] battles)
    {
        var times = new List<double>(battles.Length * Frames);
        var garbage = 0L;
        foreach (var begin in battles)
        {
            var battle = begin();
            for (var i = 0; i < FramesBefore; i++) battle.Step();
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < Frames; i++)
            {
                var start = Stopwatch.GetTimestamp();
                battle.Step();
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            garbage += GC.GetAllocatedBytesForCurrentThread() - before;
            if (!battle.IsOneCamp && battle.Fighters.Any(static fighter => fighter.AICtrl!.GetCurrentState() != AIState.Combat))
                throw new InvalidOperationException("A fighter is not in combat.");
        }
        times.Sort();
        return (times.Average(), times[times.Count * 99 / 100], (double)garbage / times.Count);
    }
}
