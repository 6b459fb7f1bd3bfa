namespace GameData;

/// <summary>
/// A row of a design table. All requests for a row get the same object: read it only, and change a copy.
/// </summary>
[Serializable]
[ForScripts]
public abstract class ConfigBase : StreamRecord
{
    /// <summary>Decimal text for tables keyed by a number; several key columns are joined by commas.</summary>
    public string? key;

    [NotForScripts]
    public abstract RecordKind Kind { get; }

    /// <summary>A row of the same class with the same columns and no key. Lists and texts are shared with the source.</summary>
    public ConfigBase CopyData()
    {
        var copy = (ConfigBase)MemberwiseClone();
        copy.key = null;
        copy.ClearOwnValues();
        return copy;
    }

    /// <summary>Resets what a row carries beside its columns.</summary>
    protected virtual void ClearOwnValues() { }
}
