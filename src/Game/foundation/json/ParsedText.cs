using System.Globalization;
using System.Runtime.CompilerServices;

namespace GameBase.UtilsExt;

/// <summary>
/// A JSON text and the places of its values, each value standing before its descendants. What is never asked for is never
/// made. Threads may share it.
/// </summary>
internal sealed class ParsedText(string text, ParsedValue[] values)
{
    private const NumberStyles Fractions =
        NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint | NumberStyles.AllowExponent;

    private static readonly double[] PowersOfTen = [1, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14];

    // Boxed doubles that count as the integer 0 for the way they were written, which a double alone can't tell.
    private static readonly ConditionalWeakTable<object, object?> LargeExponents = [];

    // The keys of the objects read last, by their number and the first one's length.
    private readonly JsonKeys?[] knownKeys = new JsonKeys?[64];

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

    /// <summary>The different keys of an object: fewer than it has items when one stands there twice.</summary>
    public JsonKeys KeysOf(int value)
    {
        var count = CountOf(value);
        var first = count == 0 ? default : Raw(value + 1);
        ref var known = ref knownKeys[(count * 7 + first.Length) % knownKeys.Length];
        if (known is not null && HasKeys(value, known.Names)) return known;
        var keys = new JsonKeys(count);
        for (var key = value + 1; key < After(value); key = After(key + 1)) keys.Add(String(key));
        return known = keys;
    }

    /// <summary>The integer of a plain value that need not come from a text.</summary>
    public static int ToInt(object? plainValue) => plainValue is double && LargeExponents.TryGetValue(plainValue, out _)
        ? 0
        : Convert.ToInt32(plainValue, CultureInfo.InvariantCulture);

    public int ToInt(int value) => values[value].Kind switch
    {
        ParsedKind.True => 1,
        ParsedKind.False => 0,
        ParsedKind.Integer => checked((int)Integer(value)),
        ParsedKind.Fraction => Convert.ToInt32(Fraction(value)),
        // Design data relies on 0 for the large ones.
        _ => TryFraction(value, out var number) && HasInteger(number) ? Convert.ToInt32(number) : 0,
    };

    public double ToDouble(int value) => values[value].Kind switch
    {
        ParsedKind.True => 1,
        ParsedKind.False => 0,
        ParsedKind.Integer => Integer(value),
        _ => Fraction(value),
    };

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

    private long Integer(int value)
    {
        var raw = Raw(value);
        if (IsShort(raw, out var digits, out _)) return digits;
        return long.TryParse(raw, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : 0;
    }

    private object Exponent(int value)
    {
        if (!TryFraction(value, out var number)) return 0L;
        object plainValue = number;
        if (!HasInteger(number)) LargeExponents.Add(plainValue, null);
        return plainValue;
    }

    private static bool HasInteger(double number) => Math.Round(number) is >= int.MinValue and <= int.MaxValue;

    private double Fraction(int value) => TryFraction(value, out var number) ? number : 0;

    private bool TryFraction(int value, out double number)
    {
        var raw = Raw(value);
        if (IsShort(raw, out var digits, out var decimals))
        {
            number = digits / PowersOfTen[decimals];
            return true;
        }
        return double.TryParse(raw, Fractions, CultureInfo.InvariantCulture, out number) && double.IsFinite(number);
    }

    /// <summary>
    /// Nearly all numbers have few enough digits for a double to hold them without their point exactly, and so its place
    /// too: one division gives the nearest double, several times faster than the standard parser.
    /// </summary>
    private static bool IsShort(ReadOnlySpan<char> raw, out long digits, out int decimals)
    {
        (digits, decimals) = (0, 0);
        if (raw.Length > PowersOfTen.Length) return false;
        var isNegative = raw[0] == '-';
        var point = -1;
        for (var i = isNegative ? 1 : 0; i < raw.Length; i++)
        {
            if (raw[i] is >= '0' and <= '9') digits = digits * 10 + raw[i] - '0';
            else if (raw[i] == '.' && point < 0) point = i;
            else return false;
        }
        if (point >= 0) decimals = raw.Length - point - 1;
        if (!isNegative) return true;
        digits = -digits;
        return digits != 0;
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
