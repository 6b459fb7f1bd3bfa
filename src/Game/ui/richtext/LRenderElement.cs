namespace Lui;

/// <summary>
/// A character or an inserted thing with its place. What the characters of one element share is read from that element, so that
/// a layout makes no garbage.
/// </summary>
internal struct LRenderElement
{
    /// <summary>Null for a line break.</summary>
    public LRichElement? Source;
    public RichType Type;
    public char Character;
    public int Width;
    public int Height;

    /// <summary>From 1 on.</summary>
    public int Line;

    /// <summary>From the component's pivot, y upwards.</summary>
    public Vector2 Position;

    /// <summary>Where a run begins, or for a thing: what shows it.</summary>
    public LRichCacheElement? Shown;

    public readonly bool IsNewLine => Source is null;

    /// <summary>Whether it may begin a line whatever stands before it. Latin letters move as whole words.</summary>
    public readonly bool CanBeginLine => Type != RichType.TEXT || Character is ' ' or (>= '\u4E00' and <= '\u9FBB');
}
