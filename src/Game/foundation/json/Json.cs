namespace GameBase.UtilsExt;

/// <summary>
/// Converts JSON texts to plain values and back. Plain values are null, booleans, 64-bit integers, doubles, strings, <see
/// cref="JsonList"/> and <see cref="JsonObject"/>; the writer also accepts the standard collections, other numbers and vectors.
/// Wrap a result in a <see cref="JsonNode"/> to read it.
/// </summary>
public static class Json
{
    /// <summary>
    /// The first value of the text; null for a text without a value. Throws only for an invalid \u escape and for texts that are
    /// nested too deeply.
    /// </summary>
    public static object? Deserialize(string? text) => text is null ? null : Parser.Parse(text).PlainValue(0);

    public static string Serialize(object? value) => new Serializer(pretty: false).Write(value);

    /// <summary>With line breaks and tabs.</summary>
    public static string SerializePretty(object? value) => new Serializer(pretty: true).Write(value);
}
