using System.Text.RegularExpressions;

namespace Generators;

internal static class Word
{
    /// <summary>Whether a class or field can have the name.</summary>
    public static bool CanBeName(string text) => Regex.IsMatch(text, @"^[a-zA-Z_]\w*$");
}
