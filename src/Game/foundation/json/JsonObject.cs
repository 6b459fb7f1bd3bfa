namespace GameBase.UtilsExt;

/// <summary>An object read from a JSON text. Its items are made when they are first asked for.</summary>
public sealed class JsonObject
{
    private Dictionary<string, object?>? items;

    internal JsonObject(ParsedText text, int value)
    {
        Text = text;
        Value = value;
    }

    /// <summary>In the order of the text. A key that stands there twice keeps its first place and has its last value.</summary>
    public Dictionary<string, object?> Items => items ??= Read();

    internal ParsedText Text { get; }

    internal int Value { get; }

    private Dictionary<string, object?> Read()
    {
        var read = new Dictionary<string, object?>(Text.CountOf(Value));
        for (var key = Value + 1; key < Text.After(Value); key = Text.After(key + 1))
        {
            read[Text.Key(key)] = Text.PlainValue(key + 1);
        }
        return read;
    }
}
