using System.Globalization;

namespace GameBase.UtilsExt;

/// <summary>
/// Formats fractions in the same way everywhere in the game: at most 7 digits for a float and 15 for a double, halves rounded
/// away from zero, and a point in every culture. It can be used on any thread; pass it as a text's format provider.
/// </summary>
public sealed class NumberText : IFormatProvider, ICustomFormatter
{
    public static readonly NumberText Provider = new();

    private const double DecimalRange = 7.9e28;

    private NumberText()
    {
    }

    public static string Of(float value, string? format = null)
    {
        // Adding zero removes the sign of a negative zero.
        if (IsGeneral(format)) return (value + 0f).ToString("G7", CultureInfo.InvariantCulture);
        return KeepsItsOwnDigits(value, format)
            ? value.ToString(format, CultureInfo.InvariantCulture)
            : Positional((decimal)value, format);
    }

    public static string Of(double value, string? format = null)
    {
        if (IsGeneral(format)) return (value + 0d).ToString("G15", CultureInfo.InvariantCulture);
        return KeepsItsOwnDigits(value, format)
            ? value.ToString(format, CultureInfo.InvariantCulture)
            : Positional((decimal)value, format);
    }

    public object? GetFormat(Type? formatType) =>
        formatType == typeof(ICustomFormatter) ? this : CultureInfo.InvariantCulture.GetFormat(formatType);

    string ICustomFormatter.Format(string? format, object? value, IFormatProvider? provider) => value switch
    {
        null => "",
        float number => Of(number, format),
        double number => Of(number, format),
        IFormattable other => other.ToString(format, CultureInfo.InvariantCulture),
        _ => value.ToString() ?? "",
    };

    private static bool IsGeneral(string? format) => string.IsNullOrEmpty(format) || format is "G" or "g";

    /// <summary>
    /// Whether the standard formatting is used: for exponent, round-trip and general formats, and for numbers too large for a
    /// decimal.
    /// </summary>
    private static bool KeepsItsOwnDigits(double value, string? format) =>
        !(Math.Abs(value) < DecimalRange) || format![0] is 'E' or 'e' or 'R' or 'r' or 'G' or 'g';

    // The conversion to decimal has already reduced the number to 7 or 15 digits, and decimals round halves away from zero.
    private static string Positional(decimal value, string? format)
    {
        var text = value.ToString(format, CultureInfo.InvariantCulture);
        return text.StartsWith('-') && text.AsSpan(1).IndexOfAnyExcept('0', '.') < 0 ? text[1..] : text;
    }
}
