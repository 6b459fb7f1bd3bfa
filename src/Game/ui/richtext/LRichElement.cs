namespace Lui;

/// <summary>The kinds of elements in a rich text.</summary>
public enum RichType
{
    TEXT,
    IMAGE,
    BUTTON,
    ANIM,
    NEWLINE,
}

[ForScripts]
public enum RichAlignType
{
    /// <summary>The pivot is in the middle.</summary>
    DESIGN_CENTER,
    LEFT_TOP,
}

/// <summary>An element that was inserted into a rich text and appears with its next layout.</summary>
public abstract class LRichElement(RichType type, Color color, string? data)
{
    public RichType type { get; } = type;

    public Color color { get; } = color;

    /// <summary>The data that a click on the element reports.</summary>
    public string? data { get; } = data;
}

public sealed class LRichElementText(Color color, string? txt, int fontSize, bool isUnderLine, bool isOutLine, string? data)
    : LRichElement(RichType.TEXT, color, data)
{
    public string txt { get; } = txt ?? "";

    public int fontSize { get; } = fontSize;

    public bool isUnderLine { get; } = isUnderLine;

    public bool isOutLine { get; } = isOutLine;
}

/// <summary>With width or height 0, the sprite's own size is used.</summary>
/// <param name="setColor">Whether to tint the picture; otherwise it keeps its colours.</param>
public sealed class LRichElementImage(string path, int width, int height, Color color, bool setColor, string? data)
    : LRichElement(RichType.IMAGE, setColor ? color : Color.White, data)
{
    public string path { get; } = path;

    public int width { get; } = width;

    public int height { get; } = height;
}

public sealed class LRichElementButton(string path, int width, int height, string? txt, int fontSize, Color color, string? data)
    : LRichElement(RichType.BUTTON, color, data)
{
    public string path { get; } = path;

    public int width { get; } = width;

    public int height { get; } = height;

    public string? txt { get; } = txt;

    public int fontSize { get; } = fontSize;
}

public sealed class LRichElementAnim(string path, float fs, string? data) : LRichElement(RichType.ANIM, Color.White, data)
{
    public string path { get; } = path;

    /// <summary>Frames in a second.</summary>
    public float fs { get; } = fs;
}

public sealed class LRichElementNewline() : LRichElement(RichType.NEWLINE, default, null);
