namespace GameData;

/// <summary>Helpers for choices by weight: a roll from 0 to 99 is compared with the entries' cumulative shares.</summary>
internal static class WeightedDraw
{
    public static int Roll() => RandomSource.Range(0, 100);

    /// <summary>For each entry, the sum of the weights up to it, as a fraction of all; never above 1.</summary>
    public static List<float> Shares(IEnumerable<int> weights, int sum)
    {
        var shares = new List<float>();
        var share = 0f;
        foreach (var weight in weights) shares.Add(share = Math.Min(share + (float)weight / sum, 1));
        return shares;
    }

    /// <summary>The first entry whose share reaches the roll; -1 if there is none. Entries without weight are skipped.</summary>
    public static int Choose(List<float> shares, int roll)
    {
        for (var i = 0; i < shares.Count; i++)
            if (roll / 100f <= shares[i] && shares[i] > (i == 0 ? 0 : shares[i - 1])) return i;
        return -1;
    }

    /// <summary>Splits a flat list into entries; a list of the wrong length is logged and gives none.</summary>
    public static int[][] Entries(int[] values, int size, string column)
    {
        if (values.Length % size == 0) return [.. values.Chunk(size)];
        GameLogManager.Instance.LogError(GameLogDefine.Default, $"MonsterGroup配置的\" {column} \"字段出错！！！");
        return [];
    }
}
