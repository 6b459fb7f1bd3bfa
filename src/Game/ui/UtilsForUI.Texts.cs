using System.Globalization;
using GameBase.LogExt;
using Lui;

namespace com.game.uiBase;

/// <summary>Text operations that count 16-bit units, as the core does; the scripts' own operations count bytes.</summary>
public static partial class UtilsForUI
{
    /// <summary>Splits at `separator` if it is one of / { } ; _ and at commas otherwise.</summary>
    public static string[]? StringSplit(string? text, string separator) =>
        string.IsNullOrEmpty(text) ? null : text.Split(separator is "/" or "{" or "}" or ";" or "_" ? separator[0] : ',');

    /// <summary>Splits at each character of `separators`.</summary>
    public static string[]? StringSplit2(string? text, string separators) => LxStringUtils.Split(text, separators);

    /// <summary>Replaces plain text; `old` is no pattern.</summary>
    public static string StringReplace(string text, string old, string replacement) => text.Replace(old, replacement);

    public static string StringGsub(string text, string old, string replacement) => StringReplace(text, old, replacement);

    public static bool StringContains(string text, string part) => text.Contains(part);

    public static int GetStringLength(string text) => text.Length;

    public static string SubString(string text, int start, int length) => text.Substring(start, length);

    public static int GetChar(string text, int index) => text[index];

    public static string TrimString(string text) => text.Trim();

    /// <summary>Reads a number; a text that is none gives -1 and an error in the log.</summary>
    public static int StringToInt32(string? text)
    {
        try
        {
            return int.Parse(text!, CultureInfo.InvariantCulture);
        }
        catch (Exception exception)
        {
            Log.Error(exception.Message);
            return -1;
        }
    }

    /// <summary>Reads up to eight hexadecimal digits; -1 for any other text.</summary>
    public static int HexStrToInt32(string? text) =>
        int.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var number) ? number : -1;

    /// <summary>
    /// Reads two hexadecimal digits each for red, green and blue, without a leading "#"; white for other characters. Throws for a
    /// shorter text.
    /// </summary>
    public static Color HexStrToColor(string text)
    {
        var (red, green, blue) = (Part(0), Part(2), Part(4));
        return red < 0 || green < 0 || blue < 0 ? Color.White : new Color(red / 255f, green / 255f, blue / 255f);

        int Part(int at) => HexStrToInt32(text.Substring(at, 2));
    }

    /// <summary>Reads a list such as "[3,10,7]".</summary>
    public static int[] GetArrayStringToInt(string text) =>
        Array.ConvertAll(text[1..^1].Split(','), static part => int.Parse(part, CultureInfo.InvariantCulture));

    /// <summary>The present date and time for use in file names.</summary>
    public static string GetDateTimeStr()
    {
        var now = DateTime.Now.ToString("yyMMdd_HHmmss", CultureInfo.InvariantCulture);
        Console.WriteLine(now);
        return now;
    }

    /// <summary>Sample bytes with which scripts test how they receive binary data.</summary>
    public static byte[] GetTestData() => [1, 2, 3, 4, 5, 6];
}
