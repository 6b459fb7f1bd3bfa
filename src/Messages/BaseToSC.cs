using System.Runtime.CompilerServices;

namespace Client;

/// <summary>The base of every message class.</summary>
public abstract class BaseToSC
{
    /// <summary>Sparse messages are rare, so the others carry no field for what only they hold.</summary>
    private static readonly ConditionalWeakTable<BaseToSC, Dictionary<string, object?>> s_sparseFields = [];

    /// <summary>The class's own number. A message travels under its registry id instead, which can differ.</summary>
    public abstract int __ID { get; }

    /// <summary>What a sparse message brought of its first record, by field name; null for a message that came whole.</summary>
    public Dictionary<string, object?>? SparseFields
    {
        get => s_sparseFields.TryGetValue(this, out var fields) ? fields : null;
        set => s_sparseFields.AddOrUpdate(this, value ?? []);
    }
}
