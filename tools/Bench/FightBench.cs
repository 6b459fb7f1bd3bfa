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
            var sizes = new SortedDictionary<int, Sample> { [15] = new(), [30] = new(), [Aimed] = new(), [120] = new() };
            // The sizes take turns, so that a busy time of the machine affects all alike.
            for (var seed = 1; seed <= Fights; seed++)
                foreach (var (count, sample) in sizes) sample.Add(new Battle(folder, count, seed));
            foreach (var (count, sample) in sizes)
            {
                var isAimed = count == Aimed;
                figures.Add($"{count} fighters, a frame on average", sample.Average, "ms", isAimed ? 4 : null);
                figures.Add("  in 99 frames of 100 at most", sample.Quantile(0.99), "ms", isAimed ? 8 : null);
                figures.Add("  garbage a frame", sample.Garbage, "bytes", isAimed ? 2048 : null);
                // Medians, since the machine may interrupt a single frame for longer than a hundred others take.
                if (sizes.TryGetValue(count / 2, out var half))
                    figures.Add($"  the median against {count / 2}", sample.Quantile(0.5) / half.Quantile(0.5), "times", 2.5);
            }
            var oneCamp = new Sample();
            oneCamp.Add(new Battle(folder, Aimed, oneCamp: true));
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

    /// <summary>The frames of several fights.</summary>
    private sealed class Sample
    {
        private readonly List<double> times = [];
        private long garbage;

        public double Average => times.Average();

        public double Garbage => (double)garbage / times.Count;

        /// <summary>The time that this share of the frames does not exceed.</summary>
        public double Quantile(double share) => times.Order().ElementAt((int)(times.Count * share));

        public void Add(Battle battle)
        {
            // The client does so behind the loading picture.
            GC.Collect();
            for (var i = 0; i < FramesBefore; i++) battle.Step();
            // A growing list would count as garbage.
            var own = new double[Frames];
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < Frames; i++)
            {
                var start = Stopwatch.GetTimestamp();
                battle.Step();
                own[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
            garbage += GC.GetAllocatedBytesForCurrentThread() - before;
            times.AddRange(own);
            if (!battle.IsOneCamp && battle.Fighters.Any(static fighter => fighter.AICtrl!.GetCurrentState() != AIState.Combat))
                throw new InvalidOperationException("A fighter is not in combat.");
        }
    }
}
