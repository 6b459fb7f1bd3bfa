namespace GameData;

public static class ConfigExtensions
{
    /// <summary>Creates a dictionary from the mapper's results; throws for repeated keys.</summary>
    public static Dictionary<TKey, TValue> ToDict<T, TKey, TValue>(
        this ConfigSerCsv<T> table, Func<T, KeyValuePair<TKey, TValue>> mapper)
        where T : ConfigBase, new()
        where TKey : notnull
    {
        var map = new Dictionary<TKey, TValue>(table.GetCount());
        foreach (var row in table)
        {
            var (key, value) = mapper(row);
            map.Add(key, value);
        }
        return map;
    }
}
