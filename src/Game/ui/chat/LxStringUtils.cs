using System.Globalization;
using System.Text.RegularExpressions;

namespace Lui;

/// <summary>Text operations for the scripts, which count 16-bit units.</summary>
[ForScripts]
public static partial class LxStringUtils
{
    public static int GetLength(string str) => str.Length;

    /// <summary>The code of a character; -1 outside the text.</summary>
    public static int GetChar(string str, int index) => (uint)index < (uint)str.Length ? str[index] : -1;

    /// <summary>Both positions are included.</summary>
    public static string SubString(string str, int start, int end) => str.Substring(start, end - start + 1);

    /// <summary>Splits at each character of `splitStr`.</summary>
    public static string[]? Split(string? str, string splitStr) => string.IsNullOrEmpty(str) ? null
        // Without any character, .NET would split at blanks.
        : splitStr.Length == 0 ? [str] : str.Split(splitStr.ToCharArray());

    /// <summary>Reads a colour such as "#FF8000". The first character is ignored.</summary>
    public static Color HexToColor(string hex) =>
        TryHexToColor(hex, out var color) ? color : throw new FormatException($"\"{hex}\" is no colour.");

    public static string Remove(string str, int start, int length) => str.Remove(start, length);

    public static string Insert(string str, int index, string insStr) => str.Insert(index, insStr);

    public static int Compare(string str1, string str2) => string.Compare(str1, str2, StringComparison.CurrentCulture);

    public static string Replace(string str, string oldValue, string newValue) => str.Replace(oldValue, newValue);

    public static bool Contains(string str, string subStr) => str.Contains(subStr);

    public static string Trim(string str) => str.Trim();

    /// <summary>At least two hexadecimal digits.</summary>
    public static string DecToHexString(int dec) => dec.ToString("X2", CultureInfo.InvariantCulture);

    /// <summary>Removes the first and the last character; "error" for a text that is too short.</summary>
    public static string RemoveBothEnds(string str) => str.Length < 2 ? "error" : str[1..^1];

    /// <summary>Also true for an empty text and for a sign alone.</summary>
    public static bool IsInt(string value) => Int().IsMatch(value);

    internal static bool TryHexToColor(string hex, out Color color)
    {
        color = Color.White;
        return hex.Length >= 7 && Color.TryParse(hex.AsSpan(1, 6), out color);
    }

    [GeneratedRegex(@"^[+-]?\d*$")]
    private static partial Regex Int();
}
