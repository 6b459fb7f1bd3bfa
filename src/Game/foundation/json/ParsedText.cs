using System.Globalization;

namespace GameBase.UtilsExt;

/// <summary>
/// A JSON text and the places of its values, each value standing before its descendants. What is never asked for is never
/// made. Threads may share it.
/// </summary>
internal sealed class ParsedText(string text, ParsedValue[] values)
{
    private const NumberStyles Fractions =
        NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint | NumberStyles.AllowExponent;

    // The same few keys stand in thousands of objects. A key that finds no free slot near its place takes the last one.
    private readonly string?[] knownKeys = new string?[256];

    public ParsedKind KindOf(int value) => values[value].Kind;

    /// <summary>Items of a list or object.</summary>
    public int CountOf(int value) => values[value].Count;

    /// <summary>The number of the value after this one and all its descendants.</summary>
    public int After(int value) => values[value].Kind >= ParsedKind.List ? values[value].End : value + 1;

    public object? PlainValue(int value) => values[value].Kind switch
    {
        ParsedKind.Null => null,
        ParsedKind.True => true,
        ParsedKind.False => false,
        ParsedKind.Integer => Integer(value),
        ParsedKind.Fraction => Fraction(value),
        ParsedKind.Exponent => TryFraction(value, out var number) ? number : 0L,
        ParsedKind.String or ParsedKind.EscapedString => String(value),
        ParsedKind.Object => new JsonObject(this, value),
        _ => new JsonList(this, value),
    };

    public string String(int value)
    {
        var raw = Raw(value);
        return values[value].Kind == ParsedKind.String ? new string(raw) : Unescaped(raw);
    }

    public string Key(int value)
    {
        var raw = Raw(value);
        if (raw.IsEmpty || values[value].Kind != ParsedKind.String) return String(value);
        var place = raw.Length * 7 + raw[0] * 31 + raw[^1] * 3 + raw[raw.Length / 2];
        for (var neighbour = 0; ; neighbour++)
        {
            ref var slot = ref knownKeys[(place + neighbour) & 255];
            var known = slot;
            if (known is not null && raw.SequenceEqual(known)) return known;
            if (known is null || neighbour == 3) return slot = new string(raw);
        }
    }

    public int ToInt(int value) => values[value].Kind switch
    {
        ParsedKind.True => 1,
        ParsedKind.False => 0,
        ParsedKind.Integer => checked((int)Integer(value)),
        ParsedKind.Fraction => Convert.ToInt32(Fraction(value)),
        // Design data relies on 0 for the large ones.
        _ => Math.Round(Fraction(value)) is >= int.MinValue and <= int.MaxValue and var whole ? (int)whole : 0,
    };

    public double ToDouble(int value) => values[value].Kind switch
    {
        ParsedKind.True => 1,
        ParsedKind.False => 0,
        ParsedKind.Integer => Integer(value),
        _ => Fraction(value),
    };

    private ReadOnlySpan<char> Raw(int value) => text.AsSpan(values[value].Start, values[value].Length);

    private long Integer(int value) =>
        long.TryParse(Raw(value), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : 0;

    private double Fraction(int value) => TryFraction(value, out var number) ? number : 0;

    private bool TryFraction(int value, out double number) =>
        double.TryParse(Raw(value), Fractions, CultureInfo.InvariantCulture, out number) && double.IsFinite(number);

    private static string Unescaped(ReadOnlySpan<char> raw)
    {
        var units = raw.Length <= 256 ? stackalloc char[256] : new char[raw.Length];
        var length = 0;
        for (var i = 0; i < raw.Length; i++)
        {
            if (raw[i] != '\\')
            {
                units[length++] = raw[i];
                continue;
            }
            if (++i == raw.Length) break;
            switch (raw[i])
            {
                case '"' or '\\' or '/':
                    units[length++] = raw[i];
                    break;
                case 'b':
                    units[length++] = '\b';
                    break;
                case 'f':
                    units[length++] = '\f';
                    break;
                case 'n':
                    units[length++] = '\n';
                    break;
                case 'r':
                    units[length++] = '\r';
                    break;
                case 't':
                    units[length++] = '\t';
                    break;
                case 'u':
                    // Cut off by the end of the text: the string ends here.
                    if (raw.Length - i < 5) return new string(units[..length]);
                    units[length++] = (char)ushort.Parse(raw.Slice(i + 1, 4), NumberStyles.AllowHexSpecifier);
                    i += 4;
                    break;
            }
        }
        return new string(units[..length]);
    }
}
