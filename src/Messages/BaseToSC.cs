using System.Runtime.CompilerServices;

namespace Client;

/// <summary>The base of every message class.</summary>
public abstract class BaseToSC
{
    /// <summary>Kept outside the object, since sparse messages are rare and the others need no field for this.</summary>
    private static readonly ConditionalWeakTable<BaseToSC, Dictionary<string, object?>> s_sparseFields = [];

    /// <summary>The class's own number. Messages are sent with their registry id, which can differ.</summary>
    public abstract int __ID { get; }

    /// <summary>The changed fields of a sparse message's first record, by name; null for a complete message.</summary>
    public Dictionary<string, object?>? SparseFields
    {
        get => s_sparseFields.TryGetValue(this, out var fields) ? fields : null;
        set => s_sparseFields.AddOrUpdate(this, value ?? []);
    }
}
