namespace GameData;

/// <summary>A complete table with its rows by key and in order. It is passed to other threads as one object.</summary>
internal sealed class ConfigRows<T>(int capacity) where T : ConfigBase
{
    public Dictionary<string, T> ByKey { get; } = new(capacity);

    public List<T> InOrder { get; } = new(capacity);

    /// <summary>Adds a row, unless its key is known already.</summary>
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
