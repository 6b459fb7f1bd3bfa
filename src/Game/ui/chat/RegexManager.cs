using System.Text.RegularExpressions;

namespace com.game.uiBase;

/// <summary>Checks the characters of names.</summary>
[ForScripts]
public static partial class RegexManager
{
    public const string ChinenseWord = "[一-龥]";
    public const string EnglishWord = "[0-9a-zA-Z]";

    /// <summary>Whether at least two characters are neither Chinese, nor Latin letters, nor digits.</summary>
    public static bool HasMoreSpecialChar(string? str) => str is not null && Special().Count(str) >= 2;

    [GeneratedRegex("[^一-龥0-9a-zA-Z]")]
    private static partial Regex Special();
}
