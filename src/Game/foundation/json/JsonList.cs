namespace GameBase.UtilsExt;

/// <summary>A list read from a JSON text, or one to be written in angle brackets. Read items are made when first asked for.</summary>
public sealed class JsonList
{
    private List<object?>? items;

    /// <summary>A list that is written between angle brackets; any other collection is written between square ones.</summary>
    public JsonList(IEnumerable<object?> items)
    {
        this.items = [.. items];
        IsAngled = true;
    }

    internal JsonList(ParsedText text, int value)
    {
        Text = text;
        Value = value;
        IsAngled = text.KindOf(value) == ParsedKind.AngleList;
    }

    public bool IsAngled { get; }

    public List<object?> Items => items ??= Read();

    internal ParsedText? Text { get; }

    internal int Value { get; }

    private List<object?> Read()
    {
        var read = new List<object?>(Text!.CountOf(Value));
        for (var item = Value + 1; item < Text.After(Value); item = Text.After(item)) read.Add(Text.PlainValue(item));
        return read;
    }
}
