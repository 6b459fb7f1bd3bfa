using System.Text.RegularExpressions;

namespace com.game.uiBase;

/// <summary>Which characters names may have.</summary>
[ForScripts]
public static partial class RegexManager
{
    public const string ChinenseWord = "[一-龥]";
    public const string EnglishWord = "[0-9a-zA-Z]";

    /// <summary>Whether two characters or more are neither Chinese nor Latin letters or digits.</summary>
    public static bool HasMoreSpecialChar(string? str) => str is not null && Special().Count(str) >= 2;

    [GeneratedRegex("[^一-龥0-9a-zA-Z]")]
    private static partial Regex Special();
}
