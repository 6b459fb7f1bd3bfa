namespace GameData;

/// <summary>An enumeration value, which streams store as an object.</summary>
internal sealed class EnumRecord : StreamRecord
{
    public const string ValueName = "value__";

    public static readonly RecordKind Kind = new("", ValueName + ":int", static () => new EnumRecord());

    public int Value { get; private set; }

    public override void Set(int column, int value) => Value = value;
}
