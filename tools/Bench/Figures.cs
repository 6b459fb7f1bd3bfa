using System.Diagnostics;
using System.Globalization;
using System.Runtime;

namespace Bench;

/// <summary>Prints one line a figure and remembers whether every aim was met.</summary>
internal sealed class Figures
{
    public bool AllMet { get; private set; } = true;

    public void Add(string what, double value, string unit, double? aimAtMost = null)
    {
        // Only a difference of two measurements can be below zero: a little when it is too small to be measured, and more when
        // the machine was busier during the first one.
        var met = aimAtMost is null || value >= -aimAtMost / 10 && value <= aimAtMost;
        AllMet &= met;
        var verdict = met ? "" : value < 0 ? "   BELOW ZERO, measure again" : "   MISSED";
        var aim = aimAtMost is null ? "" : $"   aim: at most {Text(aimAtMost.Value)} {unit}{verdict}";
        Console.WriteLine($"{what,-64} {Text(value),10} {unit}{aim}".TrimEnd());
    }

    /// <summary>
    /// Repeats an action until the runtime has compiled nothing for half a second: in the background it compiles again what runs
    /// often, and until then all is slower.
    /// </summary>
    public static void WarmUp(Action action)
    {
        var (compiled, quiet) = (0L, Stopwatch.StartNew());
        for (var i = 0; i < 3 || quiet.ElapsedMilliseconds < 500; i++)
        {
            action();
            if (JitInfo.GetCompiledMethodCount() is var count && count == compiled) continue;
            compiled = count;
            quiet.Restart();
        }
    }

    /// <summary>
    /// Median milliseconds of each action over rounds that take turns, so that a busy moment of the machine affects all alike.
    /// </summary>
    public static double[] Compare(int rounds, params Action[] actions)
    {
        var times = new double[actions.Length][];
        for (var i = 0; i < actions.Length; i++)
        {
            times[i] = new double[rounds];
            WarmUp(actions[i]);
        }
        for (var round = 0; round < rounds; round++)
        {
            for (var i = 0; i < actions.Length; i++)
            {
                var start = Stopwatch.GetTimestamp();
                actions[i]();
                times[i][round] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
        }
        return [.. times.Select(Median)];
    }

    public static double Median(IEnumerable<double> values)
    {
        double[] sorted = [.. values.Order()];
        return sorted[sorted.Length / 2];
    }

    private static string Text(double value) =>
        value.ToString(Math.Abs(value) >= 100 ? "F0" : "G3", CultureInfo.InvariantCulture);
}
