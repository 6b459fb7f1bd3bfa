/// <summary>
/// Where the log console lies on the screen and how far it is scrolled. All is counted from the upper left, y down.
/// </summary>
internal sealed class LogConsoleWindow
{
    private const float Margin = 16;
    private const float WindowHeightRatio = 0.42f;
    private const float HeaderMinHeight = 34;
    private const float Border = 10;
    private const float ExtraScrollbarSpacing = 4;
    private const float LeftScrollbarMinWidth = 28;

    /// <summary>Scrolled up no further than this, the view still follows the newest line.</summary>
    private const float FollowingDistance = 20;

    private Vector2 screen;
    private float lastMaxScrollY;
    private int touchFingerId = -1;
    private Vector2 lastTouchPosition;

    public ToolArea Rect { get; private set; }

    /// <summary>The strip of the title, which drags the window.</summary>
    public float HeaderHeight => Math.Max(HeaderMinHeight, screen.Y * 0.045f);

    public ToolArea ScrollBar => new(Rect.X + Border, Rect.Y + HeaderHeight, BarWidth, Rect.Height - HeaderHeight - Border);

    /// <summary>Where the text shows.</summary>
    public ToolArea View
    {
        get
        {
            var bar = ScrollBar;
            return bar with { X = bar.Right + ExtraScrollbarSpacing, Width = Rect.Right - Border - bar.Right - ExtraScrollbarSpacing };
        }
    }

    public float TextWidth => View.Width - 20;

    public float ScrollPosition { get; private set; }

    /// <summary>Whether the next drawing shows the newest line.</summary>
    public bool ScrollToBottomPending { get; private set; } = true;

    private float BarWidth => Math.Max(LeftScrollbarMinWidth, screen.X * 0.025f);

    /// <summary>Fits the window to the screen, keeping its place; false when the screen is as it was.</summary>
    public bool FitTo(Vector2 newScreen)
    {
        if (newScreen == screen) return false;
        var (x, y) = screen == Vector2.Zero ? (Margin, Margin) : (Rect.X, Rect.Y);
        screen = newScreen;
        MoveTo(new ToolArea(x, y, Math.Max(300, screen.X - 2 * Margin), Math.Max(180, screen.Y * WindowHeightRatio)));
        return true;
    }

    /// <summary>Moves the window, but never off the screen.</summary>
    public void MoveTo(ToolArea area) => Rect = area with
    {
        X = Math.Clamp(area.X, 0, Math.Max(0, screen.X - area.Width)),
        Y = Math.Clamp(area.Y, 0, Math.Max(0, screen.Y - area.Height)),
    };

    /// <summary>Follows new lines, unless the reader has scrolled up.</summary>
    public void FollowNewLines()
    {
        if (ScrollPosition >= lastMaxScrollY - FollowingDistance) ScrollToBottomPending = true;
    }

    /// <summary>Takes the height of the whole text before it is drawn.</summary>
    public void Measure(float textHeight)
    {
        lastMaxScrollY = Math.Max(textHeight - View.Height, 0);
        ScrollPosition = ScrollToBottomPending ? lastMaxScrollY : Math.Clamp(ScrollPosition, 0, lastMaxScrollY);
    }

    public void EndDrawing() => ScrollToBottomPending = false;

    /// <summary>After the user scrolled: the view stays there.</summary>
    public void ScrollTo(float position)
    {
        if (position == ScrollPosition) return;
        ScrollPosition = Math.Clamp(position, 0, lastMaxScrollY);
        ScrollToBottomPending = false;
    }

    /// <summary>A finger that came down on the text drags it along.</summary>
    public void DragText(int finger, Vector2 at, bool began)
    {
        if (began) touchFingerId = View.Holds(at) ? finger : -1;
        else if (finger == touchFingerId) ScrollTo(ScrollPosition - (at.Y - lastTouchPosition.Y));
        lastTouchPosition = at;
    }

    public void EndDrag() => touchFingerId = -1;
}
