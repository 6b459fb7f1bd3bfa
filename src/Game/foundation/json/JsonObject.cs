namespace GameBase.UtilsExt;

/// <summary>An object from a JSON text. Its items are created at the first access.</summary>
public sealed class JsonObject
{
    private readonly ParsedText text;
    private Dictionary<string, object?>? items;

    internal JsonObject(ParsedText text, int value)
    {
        this.text = text;
        Value = value;
    }

    /// <summary>In the text's order. A repeated key has its first position and its last value.</summary>
    public Dictionary<string, object?> Items => items ??= Read();

    /// <summary>Null once the items are created, since they may have been changed then.</summary>
    internal ParsedText? Text => items is null ? text : null;

    internal int Value { get; }

    private Dictionary<string, object?> Read()
    {
        var read = new Dictionary<string, object?>(text.CountOf(Value));
        for (var key = Value + 1; key < text.After(Value); key = text.After(key + 1))
        {
            read[text.String(key)] = text.PlainValue(key + 1);
        }
        return read;
    }
}
