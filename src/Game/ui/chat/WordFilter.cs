namespace com.game.uiBase;

/// <summary>Finds and masks forbidden words, by the word lists of a table.</summary>
[ForScripts]
public static class WordFilter
{
    private static readonly bool resets = GameReset.Join(static () => table = null);
    private static ConfigSerCsv<ConfigSerDataWordFilter>? table;

    public static bool HasFilterWord(string? source, int filterId) =>
        !string.IsNullOrEmpty(source) && Array.Exists(WordsOf(filterId), word => word.Length > 0 && source.Contains(word));

    /// <summary>Replaces each character of a forbidden word by a star.</summary>
    public static string GetStringAfterFilt(string? source, int filterId)
    {
        if (string.IsNullOrEmpty(source)) return "";
        foreach (var word in WordsOf(filterId))
            if (word.Length > 0) source = source.Replace(word, GenerateStars(word.Length));
        return source;
    }

    private static string GenerateStars(int length) => new('*', length);

    /// <summary>Empty if the table lacks the list.</summary>
    private static string[] WordsOf(int filterId)
    {
        table ??= Open();
        return table.Find(filterId)?.words ?? [];
    }

    private static ConfigSerCsv<ConfigSerDataWordFilter> Open()
    {
        var opened = new ConfigSerCsv<ConfigSerDataWordFilter>("WordFilter", true);
        foreach (var word in opened.Find(1)?.words ?? [])
            if (word.Length == 0) GameLogManager.Instance.LogError(GameLogDefine.Default, "警告：WordFilter表含有空字符!");
        return opened;
    }
}
