namespace GameData;

/// <summary>A finished table: its rows by key and in order. Other threads get it as one object.</summary>
internal sealed class ConfigRows<T>(int capacity) where T : ConfigBase
{
    public Dictionary<string, T> ByKey { get; } = new(capacity);

    public List<T> InOrder { get; } = new(capacity);

    /// <summary>The first row of a key stays.</summary>
    public bool TryKeep(T row)
    {
        if (!ByKey.TryAdd(row.key!, row)) return false;
        InOrder.Add(row);
        return true;
    }

    public void Clear()
    {
        ByKey.Clear();
        InOrder.Clear();
    }
}
