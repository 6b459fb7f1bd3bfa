using System.Diagnostics;
using System.Globalization;

namespace Bench;

/// <summary>Prints one line a figure and remembers whether every aim was met.</summary>
internal sealed class Figures
{
    public bool AllMet { get; private set; } = true;

    public void Add(string what, double value, string unit, double? aimAtMost = null)
    {
        var met = aimAtMost is null || value <= aimAtMost;
        AllMet &= met;
        var aim = aimAtMost is null ? "" : $"   aim: at most {Text(aimAtMost.Value)} {unit}{(met ? "" : "   MISSED")}";
        Console.WriteLine($"{what,-64} {Text(value),10} {unit}{aim}".TrimEnd());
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
            // Long enough for the code to be compiled at its best.
            var clock = Stopwatch.StartNew();
            for (var warm = 0; warm < 3 || clock.ElapsedMilliseconds < 500; warm++) actions[i]();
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
