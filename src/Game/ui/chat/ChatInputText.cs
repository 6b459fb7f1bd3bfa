namespace Chat;

/// <summary>The difference between two texts of an input field.</summary>
[ForScripts]
public sealed class ChatInputText
{
    /// <summary>The characters that mark links and emojis.</summary>
    public static string[] sysChars = ["[", "]", "|", "#"];

    /// <summary>Texts that are removed from every new text.</summary>
    public static string[] rmvStrs = ["\n"];

    public string oldText = "";
    public string newText = "";
    public int len1;
    public int len2;

    /// <summary>The first changed position, and the last ones in the old and the new text.</summary>
    public int head;
    public int tail1 = -1;
    public int tail2 = -1;
    public string delStr = "";
    public string addStr = "";

    /// <summary>Whether the change contains a system character.</summary>
    public bool containSysChar;

    public ChatInputText() { }

    public ChatInputText(string _oldStr, string _newStr)
    {
        foreach (var removed in rmvStrs) _newStr = _newStr.Replace(removed, "");
        (oldText, newText) = (_oldStr, UnicodeUtils.CheckWhiteList(_newStr));
    }

    public static bool ContainSysChar(string str) => Array.Exists(sysChars, str.Contains);

    /// <summary>Finds the changed part, between the common beginning and the common end.</summary>
    public void FindChange()
    {
        (len1, len2) = (oldText.Length, newText.Length);
        (tail1, tail2) = (len1 - 1, len2 - 1);
        while (head < Math.Min(len1, len2) && oldText[head] == newText[head]) head++;
        while (tail1 >= head && tail2 >= head && oldText[tail1] == newText[tail2])
        {
            tail1--;
            tail2--;
        }
        delStr = tail1 < head ? "" : oldText[head..(tail1 + 1)];
        addStr = tail2 < head ? "" : newText[head..(tail2 + 1)];
        containSysChar = ContainSysChar(addStr);
    }
}
