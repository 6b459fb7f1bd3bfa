using Lui;

namespace Chat;

/// <summary>Splits chat texts at square brackets, which enclose groups.</summary>
[ForScripts]
public static class ChatUtils
{
    /// <summary>
    /// Splits a text into plain parts and groups. Nested groups stay in the outer one; an unmatched bracket is plain text.
    /// </summary>
    public static string[] ParseContent(string text)
    {
        var pieces = new List<string>();
        var start = 0;
        if (text.Contains('['))
        {
            var ends = FindGroupEnds(text);
            for (var i = 0; i < text.Length; i++)
            {
                if (ends[i] == 0) continue;
                if (i > start) pieces.Add(text[start..i]);
                pieces.Add(text[i..(ends[i] + 1)]);
                i = ends[i];
                start = i + 1;
            }
        }
        if (start < text.Length) pieces.Add(text[start..]);
        return [.. pieces];
    }

    /// <summary>The fields of a group: the text within its brackets, split at "|".</summary>
    public static string[] ParseField(string str) => LxStringUtils.RemoveBothEnds(str).Split('|');

    /// <summary>For each opening bracket, the position of its closing one; 0 for all other positions.</summary>
    private static int[] FindGroupEnds(string text)
    {
        var ends = new int[text.Length];
        var open = new Stack<int>();
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '[') open.Push(i);
            else if (text[i] == ']' && open.TryPop(out var opener)) ends[opener] = i;
        }
        return ends;
    }
}
