/*
 * Forwards text and mark-up calls unchanged to `LxStringUtils` and `ChatUtils`, so their rules for
 * edge cases hold here too. Only `FindChange` has logic of its own: it compares two texts by
 * length and common beginning. Nothing here keeps state, so calls need no order.
 */
using Chat;
using Lui;

namespace com.game.uiBase;

public enum CHAT_INPUT_TEXT_CHANGE
{
    Illegal = -1,
    None,
    Add,
    Delete,
    Modify,
}

/// <summary>
/// Txt is 0 here, so these values don't match the 1 to 3 that `LuiHelper.GetType` returns.
/// </summary>
public enum CHAT_MSG_SUB_CONTENT_TYPE
{
    Illegal = -1,
    Txt,
    Format,
    Attach,
}

/// <summary>Chat operations under the names that older panels use.</summary>
public static class UtilsForChat
{
    public static int GetLength(string str) => LxStringUtils.GetLength(str);

    public static int GetChar(string str, int index) => LxStringUtils.GetChar(str, index);

    public static string Remove(string str, int start, int length) => LxStringUtils.Remove(str, start, length);

    public static int Compare(string str1, string str2) => LxStringUtils.Compare(str1, str2);

    public static string[]? Split(string? str, string splitStr) => LxStringUtils.Split(str, splitStr);

    public static string SubString(string str, int start, int end) => LxStringUtils.SubString(str, start, end);

    public static string Replace(string str, string oldValue, string newValue) => LxStringUtils.Replace(str, oldValue, newValue);

    public static bool Contains(string str, string subStr) => LxStringUtils.Contains(str, subStr);

    public static string DecToHexString(int dec) => LxStringUtils.DecToHexString(dec);

    public static Color HexToColor(string hex) => LxStringUtils.HexToColor(hex);

    public static string RemoveBothEnds(string str) => LxStringUtils.RemoveBothEnds(str);

    /// <summary>
    /// The ends are cut off unchecked; a text shorter than two characters yields the single field
    /// "error".
    /// </summary>
    public static string[] ParseField(string str) => ChatUtils.ParseField(str);

    public static string[] ParseContent(string text) => ChatUtils.ParseContent(text);

    /// <summary>How `str2` differs from `str1` by at most one character, and where; -1 if there is no position.</summary>
    public static (CHAT_INPUT_TEXT_CHANGE Kind, int Position) FindChange(string str1, string str2)
    {
        var more = str2.Length - str1.Length;
        if (Math.Abs(more) > 1) return (CHAT_INPUT_TEXT_CHANGE.Illegal, -1);
        // Must precede the choice of kind, where equal lengths count as Modify.
        if (str1 == str2) return (CHAT_INPUT_TEXT_CHANGE.None, -1);
        var kind = more > 0 ? CHAT_INPUT_TEXT_CHANGE.Add
            : more < 0 ? CHAT_INPUT_TEXT_CHANGE.Delete
            : CHAT_INPUT_TEXT_CHANGE.Modify;
        // The common beginning's length is the first differing index: "abc" to "abxc" gives Add at
        // 2, "aa" to "aaa" also 2, the end of the run.
        return (kind, str1.AsSpan().CommonPrefixLength(str2));
    }
}
