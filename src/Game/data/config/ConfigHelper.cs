namespace GameData;

/// <summary>A shared table for each row class, for callers that need no table object of their own.</summary>
public static class ConfigHelper<T> where T : ConfigBase, new()
{
    private const string ClassPrefix = "ConfigSerData";

    private static readonly bool resets = GameReset.Join(static () => table = null);
    private static ConfigSerCsv<T>? table;

    /// <summary>Opened at the first use.</summary>
    public static ConfigSerCsv<T> Default => table ??= new ConfigSerCsv<T>(typeof(T).Name[ClassPrefix.Length..], true);

    /// <summary>Frees the rows of the class.</summary>
    public static void Release()
    {
        table?.Dispose();
        table = null;
    }

    /// <summary>
    /// The rows by a key that the caller computes; of equal keys the last one counts. The dictionary outlives a release of the
    /// table.
    /// </summary>
    public static Dictionary<TKey, T> ToDict<TKey>(Func<T, TKey> keyFunc, bool autoRelease) where TKey : notnull
    {
        var rows = new Dictionary<TKey, T>(Default.GetCount());
        foreach (var row in Default) rows[keyFunc(row)] = row;
        if (autoRelease) Release();
        return rows;
    }
}
