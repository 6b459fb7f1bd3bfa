using System.Globalization;
using System.Runtime.CompilerServices;

namespace GameBase.UtilsExt;

/// <summary>Numbers are parsed at every access, since most are only read once. Invalid numbers count as 0.</summary>
internal sealed partial class ParsedText
{
    private const NumberStyles Fractions =
        NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint | NumberStyles.AllowExponent;

    private static readonly double[] PowersOfTen = [1, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14];

    // Boxed doubles that count as the integer 0 because of how they were written, which the double alone can't tell.
    private static readonly ConditionalWeakTable<object, object?> LargeExponents = [];

    /// <summary>The integer of a plain value, which may have another origin than a text.</summary>
    public static int ToInt(object? plainValue) => plainValue is double && LargeExponents.TryGetValue(plainValue, out _)
        ? 0
        : Convert.ToInt32(plainValue, CultureInfo.InvariantCulture);

    public int ToInt(int value) => values[value].Kind switch
    {
        ParsedKind.True => 1,
        ParsedKind.False => 0,
        ParsedKind.Integer => checked((int)Integer(value)),
        ParsedKind.Fraction => Convert.ToInt32(Fraction(value)),
        // Design data relies on 0 for large numbers.
        _ => TryFraction(value, out var number) && HasInteger(number) ? Convert.ToInt32(number) : 0,
    };

    public double ToDouble(int value) => values[value].Kind switch
    {
        ParsedKind.True => 1,
        ParsedKind.False => 0,
        ParsedKind.Integer => Integer(value),
        _ => Fraction(value),
    };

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
    /// Whether a double can hold all digits exactly, as it can for nearly all numbers. Dividing them by a power of ten then gives
    /// the nearest double, several times faster than the standard parser.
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
}
