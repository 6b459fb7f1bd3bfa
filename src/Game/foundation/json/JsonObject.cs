namespace GameBase.UtilsExt;

/// <summary>An object read from a JSON text. Its items are made when they are first asked for.</summary>
public sealed class JsonObject
{
    private readonly ParsedText text;
    private Dictionary<string, object?>? items;

    internal JsonObject(ParsedText text, int value)
    {
        this.text = text;
        Value = value;
    }

    /// <summary>In the order of the text. A key that stands there twice keeps its first place and has its last value.</summary>
    public Dictionary<string, object?> Items => items ??= Read();

    /// <summary>Null once the items are made: they may differ from the text then.</summary>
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
