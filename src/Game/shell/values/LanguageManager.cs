/// <summary>Limits the length of names and texts in the player's language.</summary>
[ForScripts]
public sealed class LanguageManager
{
    private const int LongestName = 6;

    public static LanguageManager Instance => field ??= new LanguageManager();

    public LangType GetLangType() => LangType.Cn;

    public int GetNameLengthLmt(string name) => LongestName;

    /// <summary>The longest beginning of the text that fits; a Chinese character is as wide as two others.</summary>
    public string? GetStrLengthLmt(string? text, int maxLength)
    {
        if (text is null) return null;
        var width = 0;
        for (var i = 0; i < text.Length; i++)
        {
            width += text[i] is >= '一' and <= '龥' ? 2 : 1;
            // Half a surrogate pair would be shown as a box.
            if (width > maxLength) return text[..(i > 0 && char.IsSurrogatePair(text, i - 1) ? i - 1 : i)];
        }
        return text;
    }
}
