namespace Lui;

/// <summary>What a rich text is made of.</summary>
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
    /// <summary>Hangs from its middle.</summary>
    DESIGN_CENTER,
    LEFT_TOP,
}

/// <summary>Something inserted into a rich text, waiting for its next layout.</summary>
public abstract class LRichElement(RichType type, Color color, string? data)
{
    public RichType type { get; } = type;

    public Color color { get; } = color;

    /// <summary>What a click on it reports.</summary>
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

/// <summary>A width or height of 0 is the sprite's own.</summary>
/// <param name="setColor">Off, the picture keeps its own colours.</param>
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

    /// <summary>Frames a second.</summary>
    public float fs { get; } = fs;
}

public sealed class LRichElementNewline() : LRichElement(RichType.NEWLINE, default, null);
