using System.Text;
using System.Text.RegularExpressions;

namespace Chat;

/// <summary>A range of characters by their hexadecimal codes, four digits each.</summary>
[ForScripts]
public sealed class WhiteCode
{
    public string From = "";
    public string To = "";

    public WhiteCode() { }

    public WhiteCode(string from, string to) => (From, To) = (from, to);
}

/// <summary>Replaces characters that the game's font cannot show.</summary>
[ForScripts]
public static class UnicodeUtils
{
    private const string Replacement = "□";

    /// <summary>What is replaced: the halves of characters beyond the basic plane. It counts until the first text is checked.</summary>
    public static List<WhiteCode> whiteList = [new("D800", "DFFF")];

    private static Regex? pattern;

    public static string CheckWhiteList(string content)
    {
        pattern ??= new Regex($"[{string.Concat(whiteList.Select(static range => $@"\u{range.From}-\u{range.To}"))}]");
        // On the way through UTF-8 a half without its other one becomes a character of its own.
        return pattern.Replace(Encoding.UTF8.GetString(Encoding.UTF8.GetBytes(content)), Replacement);
    }
}
