/*
 * Splits a flat list of values and weights once, then draws from it on each `RandomValue` call.
 * The cumulative shares are worked out at the first draw and kept, since the weights don't change.
 */
namespace GameData;

/// <summary>A random value, chosen by weight.</summary>
public sealed class GroupRandomData
{
    private readonly List<(int Value, int Weight)> valueData;
    private readonly int sum;
    private List<float>? randomData;

    internal GroupRandomData(int[] pairs, string column)
    {
        valueData = [.. WeightedDraw.Entries(pairs, 2, column).Select(static pair => (pair[0], pair[1]))];
        sum = valueData.Sum(static entry => entry.Weight);
    }

    /// <summary>0 if no value could be chosen; the lists are then logged.</summary>
    public int RandomValue()
    {
        var roll = WeightedDraw.Roll();
        randomData ??= WeightedDraw.Shares(valueData.Select(static entry => entry.Weight), sum);
        var chosen = WeightedDraw.Choose(randomData, roll);
        // A drawn 0 counts as a failure, just like no entry at all. Weights 20 and 60 give the
        // shares 0.25 and 1, so roll 50 picks the second entry.
        if (chosen >= 0 && valueData[chosen].Value != 0) return valueData[chosen].Value;

        var log = GameLogManager.Instance;
        log.Log(GameLogDefine.Default, $"randomValue {roll / 100f}");
        log.Log(GameLogDefine.Default, string.Concat(randomData.Select(static share => share + ";")));
        if (valueData.Count == 0) log.LogError(GameLogDefine.Default, "这里处理随机怪物有误，相关技术看下 list 为 空");
        log.LogError(GameLogDefine.Default, string.Concat(valueData.Select(static entry => $"{entry.Value} {entry.Weight} ;")));
        return 0;
    }
}
