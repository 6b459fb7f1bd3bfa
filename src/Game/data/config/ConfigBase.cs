namespace GameData;

/// <summary>A row of a design table. All callers get the same object, so it must not be changed; change a copy.</summary>
[Serializable]
[ForScripts]
public abstract class ConfigBase : StreamRecord
{
    /// <summary>The number as text for tables with a numeric key; several key columns are joined by commas.</summary>
    public string? key;

    [NotForScripts]
    public abstract RecordKind Kind { get; }

    /// <summary>A copy with the same columns and no key. It shares lists and texts with the source.</summary>
    public ConfigBase CopyData()
    {
        var copy = (ConfigBase)MemberwiseClone();
        copy.key = null;
        copy.ClearOwnValues();
        return copy;
    }

    /// <summary>Resets values that are not columns of the table.</summary>
    protected virtual void ClearOwnValues() { }
}
