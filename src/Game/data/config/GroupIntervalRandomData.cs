/*
 * Splits a flat list of triples into weighted intervals. Both `RandomValue` methods let `Choose`
 * draw an interval and then take a number inside it.
 */
namespace GameData;

/// <summary>A random number from one of several intervals, which is chosen by weight.</summary>
public sealed class GroupIntervalRandomData
{
    private readonly List<(int From, int End, int Weight)> valueData;
    private readonly int sum;
    private List<float>? randomData;

    internal GroupIntervalRandomData(int[] triples, string column)
    {
        // `RandomSource.Range` excludes its upper bound, so the end is stored one higher: the
        // triple 3, 5, 10 can give 3, 4 or 5.
        valueData = [.. WeightedDraw.Entries(triples, 3, column).Select(static triple => (triple[0], triple[1] + 1, triple[2]))];
        sum = valueData.Sum(static entry => entry.Weight);
    }

    /// <summary>0 without intervals.</summary>
    public int RandomValue() => Choose() is { } interval ? RandomSource.Range(interval.From, interval.End) : 0;

    /// <summary>Like `RandomValue()`, but negative bounds stand for the player's level.</summary>
    public int RandomValue(int roleLevel)
    {
        if (Choose() is not { } interval) return 0;
        var (from, end) = interval;
        // The stored end is one above the configured one. From -1 to 30 at level 12 gives 12 to
        // 30; from -1 to -1 is stored with end 0 and gives the level itself.
        if (from < 0) return end <= roleLevel ? roleLevel : RandomSource.Range(roleLevel, end);
        if (end > 0) return RandomSource.Range(from, end);
        return from >= roleLevel ? roleLevel : RandomSource.Range(from, roleLevel);
    }

    private (int From, int End)? Choose()
    {
        var roll = WeightedDraw.Roll();
        randomData ??= WeightedDraw.Shares(valueData.Select(static entry => entry.Weight), sum);
        var chosen = WeightedDraw.Choose(randomData, roll);
        return chosen < 0 ? null : (valueData[chosen].From, valueData[chosen].End);
    }
}
