/// <summary>
/// The position of the log console and of its content. All values are measured from the upper left, y downwards.
/// </summary>
internal sealed class LogConsoleWindow
{
    private const float Margin = 16;
    private const float WindowHeightRatio = 0.42f;
    private const float HeaderMinHeight = 34;
    private const float Border = 10;
    private const float ExtraScrollbarSpacing = 4;
    private const float LeftScrollbarMinWidth = 28;

    /// <summary>Within this distance from the end, the view still follows new lines.</summary>
    private const float FollowingDistance = 20;

    private Vector2 screen;
    private float lastMaxScrollY;
    private int touchFingerId = -1;
    private Vector2 lastTouchPosition;

    public ToolArea Rect { get; private set; }

    /// <summary>The height of the title bar, by which the window is dragged.</summary>
    public float HeaderHeight => Math.Max(HeaderMinHeight, screen.Y * 0.045f);

    public ToolArea ScrollBar => new(Rect.X + Border, Rect.Y + HeaderHeight, BarWidth, Rect.Height - HeaderHeight - Border);

    /// <summary>The area of the text.</summary>
    public ToolArea View
    {
        get
        {
            var bar = ScrollBar;
            return bar with
            {
                X = bar.Right + ExtraScrollbarSpacing,
                Width = Rect.Right - Border - bar.Right - ExtraScrollbarSpacing,
            };
        }
    }

    public float TextWidth => View.Width - 20;

    public float ScrollPosition { get; private set; }

    /// <summary>Whether the view scrolls to the newest line when it is drawn next.</summary>
    public bool ScrollToBottomPending { get; private set; } = true;

    private float BarWidth => Math.Max(LeftScrollbarMinWidth, screen.X * 0.025f);

    /// <summary>Fits the window to the screen, at the same relative position; false if the screen hasn't changed.</summary>
    public bool FitTo(Vector2 newScreen)
    {
        if (newScreen == screen) return false;
        var (x, y) = screen == Vector2.Zero ? (Margin, Margin) : (Rect.X, Rect.Y);
        screen = newScreen;
        MoveTo(new ToolArea(x, y, Math.Max(300, screen.X - 2 * Margin), Math.Max(180, screen.Y * WindowHeightRatio)));
        return true;
    }

    /// <summary>Moves the window within the screen.</summary>
    public void MoveTo(ToolArea area) => Rect = area with
    {
        X = Math.Clamp(area.X, 0, Math.Max(0, screen.X - area.Width)),
        Y = Math.Clamp(area.Y, 0, Math.Max(0, screen.Y - area.Height)),
    };

    /// <summary>Scrolls to new lines, unless the user has scrolled up.</summary>
    public void FollowNewLines()
    {
        if (ScrollPosition >= lastMaxScrollY - FollowingDistance) ScrollToBottomPending = true;
    }

    /// <summary>Sets the height of the whole text before it is drawn.</summary>
    public void Measure(float textHeight)
    {
        lastMaxScrollY = Math.Max(textHeight - View.Height, 0);
        ScrollPosition = ScrollToBottomPending ? lastMaxScrollY : Math.Clamp(ScrollPosition, 0, lastMaxScrollY);
    }

    public void EndDrawing() => ScrollToBottomPending = false;

    /// <summary>Called when the user has scrolled: the view stays at that position.</summary>
    public void ScrollTo(float position)
    {
        if (position == ScrollPosition) return;
        ScrollPosition = Math.Clamp(position, 0, lastMaxScrollY);
        ScrollToBottomPending = false;
    }

    /// <summary>Scrolls the text with a touch that began on it.</summary>
    public void DragText(int finger, Vector2 at, bool began)
    {
        if (began) touchFingerId = View.Holds(at) ? finger : -1;
        else if (finger == touchFingerId) ScrollTo(ScrollPosition - (at.Y - lastTouchPosition.Y));
        lastTouchPosition = at;
    }

    public void EndDrag() => touchFingerId = -1;
}
