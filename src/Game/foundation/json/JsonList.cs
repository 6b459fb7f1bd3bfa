namespace GameBase.UtilsExt;

/// <summary>
/// A list from a JSON text, or one that is to be written in angle brackets. Items are created at the first access.
/// </summary>
public sealed class JsonList
{
    private readonly ParsedText? text;
    private List<object?>? items;

    /// <summary>A list that is written in angle brackets; other collections are written in square brackets.</summary>
    public JsonList(IEnumerable<object?> items)
    {
        this.items = [.. items];
        IsAngled = true;
    }

    internal JsonList(ParsedText text, int value)
    {
        this.text = text;
        Value = value;
        IsAngled = text.KindOf(value) == ParsedKind.AngleList;
    }

    public bool IsAngled { get; }

    public List<object?> Items => items ??= Read();

    /// <summary>Null once the items are created, since they may have been changed then.</summary>
    internal ParsedText? Text => items is null ? text : null;

    internal int Value { get; }

    private List<object?> Read()
    {
        var read = new List<object?>(text!.CountOf(Value));
        for (var item = Value + 1; item < text.After(Value); item = text.After(item)) read.Add(text.PlainValue(item));
        return read;
    }
}
