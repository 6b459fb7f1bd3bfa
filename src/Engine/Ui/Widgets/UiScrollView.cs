using System.Numerics;

namespace Engine;

[ForScripts]
public enum ScrollLimit
{
    /// <summary>The content can be dragged beyond its end and springs back.</summary>
    Elastic,
    Clamped,
    None,
}

/// <summary>Moves a content behind a window by dragging, wheel and scroll bars.</summary>
[ForScripts]
public partial class UiScrollView : Component, IPrepareDrag, IBeginDrag, IDrag, IEndDrag, IScroll, IScroller
{
    private UiRect? content;
    private UiScrollBar? horizontalBar;
    private UiScrollBar? verticalBar;

    /// <summary>The touch that drags. Others do nothing meanwhile.</summary>
    private PointerEvent? finger;

    /// <summary>The rectangle that moves.</summary>
    [Stored]
    public UiRect? Content
    {
        get => content;
        set
        {
            if (content is not null && content.ScrolledBy == this) content.ScrolledBy = null;
            content = value;
            if (IsRunning) Begin();
        }
    }

    /// <summary>The window; null for the element itself.</summary>
    [Stored] public UiRect? Viewport { get; set; }

    [Stored] public bool ScrollsAcross { get; set; } = true;

    [Stored] public bool ScrollsUp { get; set; } = true;

    [Stored] public ScrollLimit Limit { get; set; }

    /// <summary>Real seconds in which the content springs back most of the way.</summary>
    [Stored] public float SpringTime { get; set; } = 0.1f;

    /// <summary>Whether the content continues to move after a drag.</summary>
    [Stored] public bool HasInertia { get; set; } = true;

    /// <summary>The fraction of the speed that remains after a second.</summary>
    [Stored] public float KeptSpeed { get; set; } = 0.135f;

    /// <summary>Units for one notch of the wheel.</summary>
    [Stored] public float WheelStep { get; set; } = 40;

    [Stored]
    public UiScrollBar? HorizontalBar
    {
        get => horizontalBar;
        set
        {
            Unhook();
            horizontalBar = value;
            if (IsRunning) Begin();
        }
    }

    [Stored]
    public UiScrollBar? VerticalBar
    {
        get => verticalBar;
        set
        {
            Unhook();
            verticalBar = value;
            if (IsRunning) Begin();
        }
    }

    /// <summary>Called with <see cref="Position"/> after every change of it.</summary>
    public Action<Vector2>? Moved { get; set; }

    /// <summary>Units a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Whether the content follows a touch.</summary>
    public bool IsDragged { get; private set; }

    public UiRect Window => Viewport.IfExists() ?? Object.Rect!;

    /// <summary>0 at the left and lower end of the content, 1 at the right and upper end.</summary>
    public Vector2 Position
    {
        get
        {
            if (!content.Exists()) return Vector2.Zero;
            var (area, window) = (ContentArea(), WindowArea);
            return new Vector2(ShareAlong(0, area, window), ShareAlong(1, area, window));
        }
        set
        {
            if (!content.Exists()) return;
            var (area, window) = (ContentArea(), WindowArea);
            var hidden = Vector2.Max(area.Max - area.Min - (window.Max - window.Min), Vector2.Zero);
            Stop();
            MoveBy(window.Min - hidden * value - area.Min);
        }
    }

    private UiArea WindowArea => new(Window.Min, Window.Max);

    /// <summary>Stops a movement after a drag or a turn of the wheel.</summary>
    public void Stop() => (Velocity, wheelWay) = (Vector2.Zero, Vector2.Zero);

    public void OnPrepareDrag(PointerEvent e) => Stop();

    public void OnBeginDrag(PointerEvent e)
    {
        if (finger != e && finger is { Dragged: not null }) return;
        finger = e;
        if (!content.Exists() || Window.LocalPoint(e.Position, e.PressCamera) is not { } point) return;
        (IsDragged, dragStart, contentStart) = (true, point, ContentArea().Min);
        Wake();
    }

    public void OnDrag(PointerEvent e)
    {
        // The touch that dragged before has ended.
        if (finger is null) OnBeginDrag(e);
        if (finger != e || !IsDragged || !content.Exists()
            || Window.LocalPoint(e.Position, e.PressCamera) is not { } point) return;
        var area = ContentArea();
        var step = contentStart + point - dragStart - area.Min;
        if (Limit != ScrollLimit.None)
        {
            var excess = Excess(area, step);
            step += excess;
            if (Limit == ScrollLimit.Elastic) step -= Stretch(excess, Window.Size);
        }
        MoveBy(step);
    }

    public void OnEndDrag(PointerEvent e)
    {
        if (finger != e) return;
        (finger, IsDragged) = (null, false);
    }

    public void OnScroll(PointerEvent e)
    {
        if (!content.Exists()) return;
        // If the view can't scroll vertically, turning the wheel down scrolls to the right.
        Velocity = Vector2.Zero;
        wheelWay += (ScrollsUp || e.Scroll.X != 0 ? -e.Scroll : new Vector2(e.Scroll.Y, 0)) * WheelStep;
        if (Limit != ScrollLimit.None) wheelWay += Excess(ContentArea(), wheelWay);
        Wake();
    }

    bool IScroller.ScrollsAlong(Vector2 way) => MathF.Abs(way.X) > MathF.Abs(way.Y) ? ScrollsAcross : ScrollsUp;

    protected override void OnEnable()
    {
        _ = Object.Rect ?? Object.Add<UiRect>();
        Begin();
    }

    protected override void OnDisable()
    {
        Unhook();
        Rest();
        // A drag that lasts until the view appears again starts from the content's new place.
        if (finger is not null) OnEndDrag(finger);
        Stop();
    }

    private static float ShareAlong(int axis, UiArea area, UiArea window)
    {
        var hidden = area.Max[axis] - area.Min[axis] - (window.Max[axis] - window.Min[axis]);
        var way = window.Min[axis] - area.Min[axis];
        // A content that has sprung back may be off by a rounding error.
        return hidden > 0.01f ? way / hidden : way > 0.01f ? 1 : 0;
    }

    private void Begin()
    {
        Unhook();
        if (content.Exists()) content.ScrolledBy = this;
        if (horizontalBar.Exists()) horizontalBar.Changed += acrossDragged ??= value => Position = Position with { X = value };
        if (verticalBar.Exists()) verticalBar.Changed += upDragged ??= value => Position = Position with { Y = value };
        Wake();
    }

    private void Unhook()
    {
        if (horizontalBar is not null) horizontalBar.Changed -= acrossDragged;
        if (verticalBar is not null) verticalBar.Changed -= upDragged;
    }
}
