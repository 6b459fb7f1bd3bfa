using System.Text;
using System.Text.RegularExpressions;

namespace Chat;

/// <summary>A range of character codes, each written with four hexadecimal digits.</summary>
[ForScripts]
public sealed class WhiteCode
{
    public string From = "";
    public string To = "";

    public WhiteCode() { }

    public WhiteCode(string from, string to) => (From, To) = (from, to);
}

/// <summary>Replaces characters that the game's font can't show.</summary>
[ForScripts]
public static class UnicodeUtils
{
    private const string Replacement = "□";

    /// <summary>
    /// The ranges to replace: by default surrogates, the halves of characters beyond the basic plane. Read once, at the first
    /// check.
    /// </summary>
    public static List<WhiteCode> whiteList = [new("D800", "DFFF")];

    private static Regex? pattern;

    public static string CheckWhiteList(string content)
    {
        pattern ??= new Regex($"[{string.Concat(whiteList.Select(static range => $@"\u{range.From}-\u{range.To}"))}]");
        // Converting to UTF-8 and back turns a lone surrogate into the replacement character.
        return pattern.Replace(Encoding.UTF8.GetString(Encoding.UTF8.GetBytes(content)), Replacement);
    }
}
