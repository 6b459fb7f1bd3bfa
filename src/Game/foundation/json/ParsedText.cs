using System.Globalization;

namespace GameBase.UtilsExt;

/// <summary>
/// A JSON text with the positions of its values, each followed by its descendants. Values are only created when they are read.
/// Several threads can share it.
/// </summary>
internal sealed partial class ParsedText(string text, ParsedValue[] values)
{
    // The keys of recent objects, indexed by the number of keys and the first key's length.
    private readonly JsonKeys?[] knownKeys = new JsonKeys?[64];

    // Changed children, by the number of their value.
    private Dictionary<int, object>? changed;

    public object? ChangedChildren(int value) => changed?.GetValueOrDefault(value);

    public void KeepChanged(int value, object children) => (changed ??= [])[value] = children;

    public ParsedKind KindOf(int value) => values[value].Kind;

    /// <summary>The number of items in a list or object.</summary>
    public int CountOf(int value) => values[value].Count;

    /// <summary>The number of the value after this one and its descendants.</summary>
    public int After(int value) => values[value].Kind >= ParsedKind.List ? values[value].End : value + 1;

    public object? PlainValue(int value) => values[value].Kind switch
    {
        ParsedKind.Null => null,
        ParsedKind.True => true,
        ParsedKind.False => false,
        ParsedKind.Integer => Integer(value),
        ParsedKind.Fraction => Fraction(value),
        ParsedKind.Exponent => Exponent(value),
        ParsedKind.String or ParsedKind.EscapedString => String(value),
        ParsedKind.Object => new JsonObject(this, value),
        _ => new JsonList(this, value),
    };

    public string String(int value)
    {
        var raw = Raw(value);
        return values[value].Kind == ParsedKind.String ? new string(raw) : Unescaped(raw);
    }

    /// <summary>The keys of an object without repetitions.</summary>
    public JsonKeys KeysOf(int value)
    {
        var count = CountOf(value);
        var first = count == 0 ? default : Raw(value + 1);
        ref var place = ref knownKeys[(count * 7 + first.Length) % knownKeys.Length];
        if (place is { } known && HasKeys(value, known.Names)) return known;
        var keys = new JsonKeys(count);
        for (var key = value + 1; key < After(value); key = After(key + 1)) keys.Add(String(key));
        return place = keys;
    }

    private ReadOnlySpan<char> Raw(int value) => text.AsSpan(values[value].Start, values[value].Length);

    private bool HasKeys(int value, List<string> names)
    {
        if (names.Count != CountOf(value)) return false;
        var key = value + 1;
        foreach (var name in names)
        {
            if (values[key].Kind != ParsedKind.String || !Raw(key).SequenceEqual(name)) return false;
            key = After(key + 1);
        }
        return true;
    }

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
                    // The text ends within the escape sequence, and the string with it.
                    if (raw.Length - i < 5) return new string(units[..length]);
                    units[length++] = (char)ushort.Parse(raw.Slice(i + 1, 4), NumberStyles.AllowHexSpecifier);
                    i += 4;
                    break;
            }
        }
        return new string(units[..length]);
    }
}
