using System.Drawing;
using System.Numerics;

/// <summary>Where the log console lies on the screen and how far it is scrolled. All is counted from the upper left, y down.</summary>
internal sealed class LogConsoleWindow
{
    private const float Margin = 16;
    private const float WindowHeightRatio = 0.42f;
    private const float Border = 10;
    private const float ExtraScrollbarSpacing = 4;
    private const float LeftScrollbarMinWidth = 28;

    /// <summary>Scrolled up no further than this, the view still follows the newest line.</summary>
    private const float FollowingDistance = 20;

    private Vector2 _lastScreen;
    private RectangleF _windowRect;
    private float _scrollPosition;
    private float _lastMaxScrollY;
    private int _touchFingerId = -1;
    private Vector2 _lastTouchPosition;

    public RectangleF Rect => _windowRect;

    /// <summary>The strip by which the window is dragged, within the window.</summary>
    public RectangleF Header => new(0, 0, _windowRect.Width, Math.Max(34, _lastScreen.Y * 0.045f));

    public RectangleF ScrollBar => new(Border, Header.Height, BarWidth, ViewHeight);

    /// <summary>Where the text shows, within the window.</summary>
    public RectangleF View => new(
        Border + BarWidth + ExtraScrollbarSpacing, Header.Height, _windowRect.Width - 2 * Border - ExtraScrollbarSpacing - BarWidth, ViewHeight);

    public float TextWidth => View.Width - 20;

    public float ScrollPosition => _scrollPosition;

    public float ScrollLimit => _lastMaxScrollY;

    /// <summary>Whether the next drawing shows the newest line.</summary>
    public bool ScrollToBottomPending { get; private set; } = true;

    private float BarWidth => Math.Max(LeftScrollbarMinWidth, _lastScreen.X * 0.025f);

    private float ViewHeight => _windowRect.Height - Header.Height - Border;

    /// <summary>Fits the window to the screen; its place stays while it fits.</summary>
    public void FitTo(Vector2 screen)
    {
        if (screen == _lastScreen) return;
        var position = _lastScreen == Vector2.Zero ? new PointF(Margin, Margin) : _windowRect.Location;
        _lastScreen = screen;
        _windowRect = new RectangleF(
            position, new SizeF(Math.Max(300, screen.X - 2 * Margin), Math.Max(180, screen.Y * WindowHeightRatio)));
        MoveTo(position);
    }

    /// <summary>Moves the window, but never off the screen.</summary>
    public void MoveTo(PointF position) => _windowRect.Location = new PointF(
        Math.Clamp(position.X, 0, Math.Max(0, _lastScreen.X - _windowRect.Width)),
        Math.Clamp(position.Y, 0, Math.Max(0, _lastScreen.Y - _windowRect.Height)));

    /// <summary>New lines came: whoever reads further up is left alone.</summary>
    public void FollowNewLines()
    {
        if (_scrollPosition >= _lastMaxScrollY - FollowingDistance) ScrollToBottomPending = true;
    }

    /// <summary>Takes the height of the whole text before it is drawn.</summary>
    public void Measure(float textHeight)
    {
        _lastMaxScrollY = Math.Max(textHeight - ViewHeight, 0);
        ScrollTo(ScrollToBottomPending ? _lastMaxScrollY : _scrollPosition);
    }

    public void EndDrawing() => ScrollToBottomPending = false;

    public void ScrollTo(float position) => _scrollPosition = Math.Clamp(position, 0, _lastMaxScrollY);

    /// <summary>A finger that came down on the text drags it along.</summary>
    public void DragText(int finger, Vector2 at, bool began)
    {
        if (began)
        {
            var view = View;
            view.Offset(_windowRect.Location);
            _touchFingerId = view.Contains(new PointF(at)) ? finger : -1;
        }
        else if (finger == _touchFingerId && at.Y != _lastTouchPosition.Y)
        {
            ScrollToBottomPending = false;
            ScrollTo(_scrollPosition - (at.Y - _lastTouchPosition.Y));
        }
        _lastTouchPosition = at;
    }

    public void EndDrag() => _touchFingerId = -1;
}
