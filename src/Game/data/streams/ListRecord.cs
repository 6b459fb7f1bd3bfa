namespace GameData;

/// <summary>A generic list, as streams store it: an array with spare places at its end.</summary>
internal sealed class ListRecord : StreamRecord
{
    public const string ClassPrefix = "System.Collections.Generic.List`1[[";

    public static readonly RecordKind Kind = new(ClassPrefix, "_items:object[] _size:int", static () => new ListRecord());

    private Array items = Array.Empty<object>();
    private int size;

    public override void Set(int column, int value) => size = value;

    public override void Set(int column, object value) => items = (Array)value;

    /// <summary>The items without the spare places. All references to the list get the same array.</summary>
    public Array ToArray()
    {
        if ((uint)size > (uint)items.Length) throw new InvalidDataException($"{size} do not fit into {items.Length} places.");
        if (size == items.Length) return items;
        var counted = Array.CreateInstance(items.GetType().GetElementType()!, size);
        Array.Copy(items, counted, size);
        return items = counted;
    }
}
