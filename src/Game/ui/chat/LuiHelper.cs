using System.Globalization;
using Chat;

namespace Lui;

/// <summary>
/// Fills rich texts from texts with mark-up. Chat has links, "[12.青锋剑]", and emojis, "&lt;emoji_smile&gt;"; texts over entities
/// have "[simple_txt|#FF0000|词]" and "[emoji|emoji_smile]".
/// </summary>
[ForScripts]
public static class LuiHelper
{
    internal const int PlainText = 1, Link = 2, Emoji = 3;

    /// <summary>Unused, but scripts set it.</summary>
    public static Color outlineColor = new(0, 1, 0);

    private const string ColouredGroup = "simple_txt", EmojiGroup = "emoji";
    private const int HudEmojiSize = 25;

    /// <summary>The folder of the emojis' sprites.</summary>
    private const string imgFolder = "";

    private static readonly HashSet<string> emojiNames = [];
    private static readonly bool resets = GameReset.Join(emojiNames.Clear);

    /// <summary>Shows a chat text. An emoji is recognised only if no plain text stands directly beside it.</summary>
    public static LRichText AddLRichText(SceneObject obj, string text, Color textColor, Color hydraColor)
    {
        var rich = obj.GetOrAdd<LRichText>();
        rich.InsertElements(ChatUtils.ParseContent(text), textColor, hydraColor, outlineColor, imgFolder);
        rich.reloadData();
        return rich;
    }

    /// <summary>Shows a text over an entity. Groups that can't be read are left out.</summary>
    public static LRichText InitHudRtf(SceneObject obj, string content, Color hudTextColor, int hudFontSize)
    {
        var rich = obj.GetOrAdd<LRichText>();
        foreach (var piece in ChatUtils.ParseContent(content))
        {
            if (piece is not ['[', .., ']'])
            {
                rich.insertText(piece, hudTextColor, hudFontSize, "");
                continue;
            }
            switch (ChatUtils.ParseField(piece))
            {
                case [ColouredGroup, var hex, var text, ..]:
                    var known = LxStringUtils.TryHexToColor(hex, out var color);
                    rich.insertText(text, known ? color : hudTextColor, hudFontSize, "");
                    break;
                case [EmojiGroup, { Length: > 0 } sprite, ..]:
                    rich.insertImage(sprite, HudEmojiSize, HudEmojiSize, Color.White, false, "");
                    break;
            }
        }
        rich.reloadData();
        return rich;
    }

    /// <summary>
    /// Splits a text into plain parts, groups in angle brackets and groups in square brackets. Groups can't be nested: a second
    /// opening bracket starts a new group, and a wrong closing bracket makes the whole group plain text.
    /// </summary>
    public static string[] AnalyizeContent(string text)
    {
        var pieces = new List<string>();
        var (start, opener) = (0, -1);
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] is '<' or '[')
            {
                opener = i;
            }
            else if (text[i] is '>' or ']' && opener >= 0)
            {
                if (text[i] == (text[opener] == '<' ? '>' : ']'))
                {
                    if (opener > start) pieces.Add(text[start..opener]);
                    pieces.Add(text[opener..(i + 1)]);
                    start = i + 1;
                }
                opener = -1;
            }
        }
        if (start < text.Length) pieces.Add(text[start..]);
        return [.. pieces];
    }

    /// <summary>1 for plain text, 2 for a link, 3 for an emoji.</summary>
    public static int GetType(string content) => content switch
    {
        ['<', .., '>'] when CheckEmoji(content[1..^1]) => Emoji,
        ['[', .., ']'] when CheckHydra(content[1..^1]) => Link,
        _ => PlainText,
    };

    /// <summary>The text between angle brackets; empty without them.</summary>
    public static string GetEmojiName(string content) => content is ['<', .., '>'] ? content[1..^1] : "";

    public static bool CheckEmoji(string symbol)
    {
        if (GameLogManager.Instance.IsEnableLog) EngineLog.Info(symbol);
        if (emojiNames.Count == 0)
        {
            var table = ConfigHelper<ConfigSerDataChatEmoji>.Default;
            for (var id = 1; id <= table.GetCount(); id++)
                if (table.Find(id)?.Name is { } name) emojiNames.Add(name);
        }
        return emojiNames.Contains(symbol);
    }

    /// <summary>Whether the text is the content of a link: a whole number, a dot and more.</summary>
    public static bool CheckHydra(string symbol)
    {
        var point = symbol.IndexOf('.');
        return point >= 0 && point < symbol.Length - 1 && NumberOf(symbol[..point]) is not null;
    }

    /// <summary>The number of a link; -1 if there is none.</summary>
    public static int GetAttachmentID(string content) =>
        content is ['[', .., ']'] ? NumberOf(content[1..^1].Split('.')[0]) ?? -1 : -1;

    /// <summary>Reads a link's number and text. Returns the number of further dots in the text; -1 without a text.</summary>
    public static int GetHydraLinkData(string hydralink, out int index, out string text)
    {
        var fields = LxStringUtils.RemoveBothEnds(hydralink).Split('.');
        (index, text) = (NumberOf(fields[0]) ?? -1, fields.Length > 1 ? fields[1] : "");
        return fields.Length - 2;
    }

    private static int? NumberOf(string text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : null;
}
