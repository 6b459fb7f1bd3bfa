namespace Lui;

/// <summary>
/// A character or an inserted element with its position. Values that all characters of an element share are read from `Source`,
/// so that a layout allocates nothing.
/// </summary>
internal struct LRenderElement
{
    /// <summary>Null for a line break.</summary>
    public LRichElement? Source;
    public RichType Type;
    public char Character;
    public int Width;
    public int Height;

    /// <summary>The line's number, from 1 on.</summary>
    public int Line;

    /// <summary>Relative to the component's pivot, y upwards.</summary>
    public Vector2 Position;

    /// <summary>On the first character of a run, or on an inserted element: the object that shows it.</summary>
    public LRichCacheElement? Shown;

    public readonly bool IsNewLine => Source is null;

    /// <summary>Whether a line can begin here. Latin letters only move as whole words.</summary>
    public readonly bool CanBeginLine => Type != RichType.TEXT || Character is ' ' or (>= '\u4E00' and <= '\u9FBB');
}
