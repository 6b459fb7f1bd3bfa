/*
 * Looks up sprite names in a dictionary and joins the letters found into one string. `Write` takes
 * a word's name and a prefix for digits from the row, and `Add` appends one letter per name; a
 * missing name ends the whole text with null. The dictionary is read from the table when first
 * needed and dropped at a game reset, so the next call reads it again.
 */
namespace UIHud;

/// <summary>Writes numbers in the art font, whose letters are named after their sprites.</summary>
internal static class HudGlyphs
{
    /// <summary>
    /// Enough for the longest text: one word, one plus sign and ten digits make 12.
    /// </summary>
    private const int MostLetters = 16;

    private static readonly bool resets = GameReset.Join(static () => _iconArtfontDict = null);
    private static Dictionary<string, char>? _iconArtfontDict;

    /// <summary>The text of a number: a word, a number or both. Null if the font lacks a letter, which is logged.</summary>
    public static string? Write(int value, ConfigSerDataHud row, HUD_UPDATE_CONFIG_CONTENT secondType)
    {
        _iconArtfontDict ??= ReadFont();
        var content = row.Content ?? [];
        var word = secondType == HUD_UPDATE_CONFIG_CONTENT.ONLY_DATA || content.Length < 1 ? "" : content[0];
        var digits = secondType == HUD_UPDATE_CONFIG_CONTENT.ONLY_EFFECT || content.Length < 2 || value == 0 ? "" : content[1];
        Span<char> text = stackalloc char[MostLetters];
        var length = 0;
        if (word.Length > 0 && !Add(word, text, ref length)) return null;
        if (digits.Length > 0)
        {
            // The last place is overwritten for each character: with the prefix `n`, a healing of
            // 25 looks up `n+`, `n2` and `n5`.
            Span<char> name = stackalloc char[digits.Length + 1];
            digits.CopyTo(name);
            if (HasPlus((FIGHT_HUD_TYPE)row.FightHudType))
            {
                name[^1] = '+';
                if (!Add(name, text, ref length)) return null;
            }
            Span<char> number = stackalloc char[MostLetters];
            // Widened to long, since `Math.Abs` throws for `int.MinValue`. The sign is lost, so
            // -25 and 25 give the same digits.
            Math.Abs((long)value).TryFormat(number, out var count);
            foreach (var digit in number[..count])
            {
                name[^1] = digit;
                if (!Add(name, text, ref length)) return null;
            }
        }
        return text[..length].ToString();
    }

    /// <summary>Whether the number is healing, which gets a plus sign.</summary>
    private static bool HasPlus(FIGHT_HUD_TYPE type) =>
        type is FIGHT_HUD_TYPE.XI_XUE or FIGHT_HUD_TYPE.JIA_XUE or FIGHT_HUD_TYPE.SHEN_YOU
            or FIGHT_HUD_TYPE.FU_HUO or FIGHT_HUD_TYPE.XIN_YAN or FIGHT_HUD_TYPE.ZAI_SHENG;

    private static bool Add(ReadOnlySpan<char> picture, Span<char> text, ref int length)
    {
        if (!_iconArtfontDict!.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(picture, out var letter))
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"伤害图片不存在======================================= {picture}");
            return false;
        }
        text[length++] = letter;
        return true;
    }

    private static Dictionary<string, char> ReadFont()
    {
        var letters = new Dictionary<string, char>();
        // For a repeated name the later row wins.
        foreach (var row in new ConfigSerCsv<ConfigSerDataIconArtfont>("IconArtfont", true)) letters[row.Pic] = (char)row.Code;
        return letters;
    }
}
