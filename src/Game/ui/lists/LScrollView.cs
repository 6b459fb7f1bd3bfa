namespace Lui;

[ForScripts]
public enum ScrollDirection
{
    HORIZONTAL,
    VERTICAL,
    BOTH,
}

/// <summary>
/// A view on a container that is moved by dragging or by code. Both have their pivot in the lower left corner; the container's
/// position is the offset, so a vertical view shows its top at the lowest offset and its bottom at 0.
/// </summary>
[ForScripts]
public partial class LScrollView : Component, IPointerDown, IPointerUp, IPrepareDrag, IDrag, IEndDrag, IScroll, IScroller,
    ISelectiveHandler
{
    public static int INVALID_INDEX = -1;

    /// <summary>Seconds in which content beyond its limits returns.</summary>
    public static float RELOCATE_DURATION = 0.2f;

    /// <summary>Whether the content can be dragged beyond its limits and then returns.</summary>
    [Stored] public bool bounceable = true;
    [Stored] public ScrollDirection direction = ScrollDirection.BOTH;

    /// <summary>Whether a drag moves the content.</summary>
    [Stored] public bool dragable = true;

    public Action? onMoveCompleteHandler;
    public Action? onScrollingHandler;
    public Action? onDraggingScrollEndedHandler;

    /// <summary>The touch that the content follows. Others do nothing meanwhile.</summary>
    private PointerEvent? finger;
    private Vector2 lastMovePoint;
    private Tween? move;

    /// <summary>The offsets between which the content moves.</summary>
    private Vector2 start;
    private Vector2 goal;
    private bool isHeld;
    private bool isLayingOut;

    /// <summary>The object that moves.</summary>
    [Stored]
    public SceneObject? container
    {
        get;
        set
        {
            field = value;
            if (Object is { IsStored: false }) Adopt();
        }
    }

    protected UiRect View => Object.Rect ?? Object.Add<UiRect>();

    protected UiRect? Content => container.IfExists()?.Rect;

    protected float ContentHeight => Content?.Height ?? 0;

    /// <summary>The lowest offset, at which a vertical view shows its top and a horizontal one its right end.</summary>
    private Vector2 MinOffset
    {
        get
        {
            FollowSize();
            var offset = Content is { } content ? View.Size - content.Size : Vector2.Zero;
            if (direction == ScrollDirection.VERTICAL) offset.X = 0;
            if (direction == ScrollDirection.HORIZONTAL) offset.Y = 0;
            return offset;
        }
    }

    /// <summary>The offset at the end of the running movement; without one, the present offset.</summary>
    private Vector2 Destination
    {
        get
        {
            // Read first, since a new layout also moves the goal.
            var offset = getContentOffset();
            return move is { IsDone: false } ? goal : offset;
        }
    }

    private Vector2 Offset =>
        container.Exists() ? new Vector2(container.LocalPosition.X, container.LocalPosition.Y) : Vector2.Zero;

    public virtual void OnPointerDown(PointerEvent e)
    {
        if (!dragable || FollowsOther(e) || PointOf(e) is not { } point) return;
        (finger, lastMovePoint, isHeld) = (e, point, true);
        move?.Stop();
        onScrolling();
    }

    /// <summary>
    /// A press on an element in the content may become a drag of the content. A running movement continues until then, since a
    /// mere tap sends no release to this view that would restart it.
    /// </summary>
    public void OnPrepareDrag(PointerEvent e)
    {
        if (!FollowsOther(e) && e.Pressed != Object && PointOf(e) is { } point) (finger, lastMovePoint) = (e, point);
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (FollowsOther(e) || PointOf(e) is not { } point) return;
        var step = finger == e ? point - lastMovePoint : Vector2.Zero;
        (finger, lastMovePoint) = (e, point);
        if (!dragable) return;
        isHeld = true;
        if (direction == ScrollDirection.VERTICAL) step.X = 0;
        if (direction == ScrollDirection.HORIZONTAL) step.Y = 0;
        setContentOffset(getContentOffset() + step);
    }

    public virtual void OnPointerUp(PointerEvent? e)
    {
        if (e is not null && FollowsOther(e)) return;
        (finger, isHeld) = (null, false);
        if (!dragable) return;
        var offset = getContentOffset();
        if (validateOffset(ref offset)) setContentOffsetEaseInWithoutCheck(offset, RELOCATE_DURATION);
        else onDraggingScrollEnded();
    }

    /// <summary>A view that was hidden during the drag has already let go.</summary>
    public void OnEndDrag(PointerEvent e)
    {
        if (isHeld && !IsDestroyed && e.Pressed != Object) OnPointerUp(e);
    }

    /// <summary>Several notches add up while the content is still moving.</summary>
    public void OnScroll(PointerEvent e)
    {
        if (!dragable) return;
        // A horizontal view turns vertical wheel movement into horizontal one.
        var way = direction == ScrollDirection.HORIZONTAL && e.Scroll.X == 0 ? new Vector2(e.Scroll.Y, 0) : -e.Scroll;
        var offset = Destination + WayOfWheel(way);
        validateOffset(ref offset);
        Glide(offset, RELOCATE_DURATION, Ease.OutQuad);
    }

    public Vector2 getContentOffset()
    {
        FollowSize();
        return Offset;
    }

    /// <summary>Sets the container's size, which is at least that of the view.</summary>
    public void setContainerSize(Vector2 size)
    {
        if (Content is not { } content) return;
        var view = View.Size;
        content.Size = new Vector2((int)Math.Max(view.X, size.X), (int)Math.Max(view.Y, size.Y));
    }

    /// <summary>
    /// Moves the content at once and stops a running movement. Only a bouncing view accepts offsets beyond its limits.
    /// </summary>
    public void setContentOffset(Vector2 offset)
    {
        FollowSize();
        if (!bounceable) validateOffset(ref offset);
        move?.Stop();
        Place(offset);
    }

    public void setContentOffsetWithoutCheck(Vector2 offset)
    {
        FollowSize();
        Place(offset);
    }

    /// <summary>Only for vertical views, like `setContentOffsetToBottom`.</summary>
    public void setContentOffsetToTop()
    {
        if (direction == ScrollDirection.VERTICAL) setContentOffset(MinOffset);
    }

    public void setContentOffsetToBottom()
    {
        if (direction == ScrollDirection.VERTICAL) setContentOffset(Vector2.Zero);
    }

    /// <summary>Only for horizontal views, like `setContentOffsetToRight`.</summary>
    public void setContentOffsetToLeft()
    {
        if (direction == ScrollDirection.HORIZONTAL) setContentOffset(Vector2.Zero);
    }

    public void setContentOffsetToRight()
    {
        if (direction == ScrollDirection.HORIZONTAL) setContentOffset(MinOffset);
    }

    /// <summary>Glides to an offset, which is limited only in a bouncing view.</summary>
    public void setContentOffsetInDuration(Vector2 offset, float duration)
    {
        if (bounceable) validateOffset(ref offset);
        setContentOffsetInDurationWithoutCheck(offset, duration);
    }

    public void setContentOffsetInDurationWithoutCheck(Vector2 offset, float duration) => Glide(offset, duration, Ease.OutExpo);

    /// <summary>A view that isn't moved by drags leaves touches and the wheel to the view around it.</summary>
    bool ISelectiveHandler.Wants(Type handler) => dragable || handler == typeof(IPointerUp) || handler == typeof(IEndDrag);

    bool IScroller.ScrollsAlong(Vector2 way) => direction == ScrollDirection.BOTH
        || direction == (MathF.Abs(way.X) > MathF.Abs(way.Y) ? ScrollDirection.HORIZONTAL : ScrollDirection.VERTICAL);

    /// <summary>How far the content moves when the wheel turns by so many notches.</summary>
    protected virtual Vector2 WayOfWheel(Vector2 notches) => notches * 120;

    /// <summary>Called whenever the content has moved: by a drag, by code or by a running movement.</summary>
    protected virtual void onScrolling() => onScrollingHandler?.Invoke();

    /// <summary>Called when a movement has ended.</summary>
    protected virtual void onMoveComplete() => onMoveCompleteHandler?.Invoke();

    /// <summary>Called when a drag has ended with the content within its limits.</summary>
    protected virtual void onDraggingScrollEnded() => onDraggingScrollEndedHandler?.Invoke();

    protected override void OnCreate() => Adopt();

    /// <summary>A hidden view isn't told of the release.</summary>
    protected override void OnDisable()
    {
        if (isHeld && !IsDestroyed) OnPointerUp(null);
    }

    /// <summary>
    /// Lays out the content again if the view has got another size, for example with the window. Needed before an offset is read
    /// or set, since the layout changes all offsets.
    /// </summary>
    private protected virtual void FollowSize() { }

    /// <summary>What was at the upper edge stays there, and a running movement leads to the same row.</summary>
    private protected void LayOutAgain(Vector2 formerSize, Action layOut)
    {
        // A listener may resize the view each time, which would never end. Its last size counts once this layout is done.
        if (isLayingOut) return;
        isLayingOut = true;
        try
        {
            // The offset at which a vertical view shows its top.
            var top = formerSize.Y - ContentHeight;
            layOut();
            var shift = direction == ScrollDirection.VERTICAL ? new Vector2(0, View.Height - ContentHeight - top) : Vector2.Zero;
            start += shift;
            goal += shift;
            Place(Offset + shift);
            ArriveWithinLimits();
        }
        finally
        {
            isLayingOut = false;
        }
    }

    /// <summary>Glides to the nearer of two offsets, without a gap at either end.</summary>
    private protected void GlideToNearer(Vector2 a, Vector2 b, float speed)
    {
        var offset = getContentOffset();
        var (toA, toB) = (Vector2.Distance(offset, a), Vector2.Distance(offset, b));
        var nearer = toA < toB ? a : b;
        validateOffset(ref nearer);
        setContentOffsetInDurationWithoutCheck(nearer, Math.Min(toA, toB) / speed);
    }

    /// <summary>Lets content return that is beyond its limits, or on its way there.</summary>
    protected void relocateContainer()
    {
        var offset = getContentOffset();
        if (validateOffset(ref offset)) setContentOffsetEaseInWithoutCheck(offset, RELOCATE_DURATION);
        else ArriveWithinLimits();
    }

    /// <summary>Content beyond its limits may go on if it is on its way back.</summary>
    private void ArriveWithinLimits()
    {
        var offset = Destination;
        if (validateOffset(ref offset)) setContentOffsetEaseInWithoutCheck(offset, RELOCATE_DURATION);
    }

    /// <summary>Limits an offset; true if it was beyond the limits.</summary>
    protected bool validateOffset(ref Vector2 point)
    {
        var valid = Vector2.Min(Vector2.Max(point, MinOffset), Vector2.Zero);
        var hasChanged = valid != point;
        point = valid;
        return hasChanged;
    }

    private void setContentOffsetEaseInWithoutCheck(Vector2 offset, float duration) => Glide(offset, duration, Ease.InQuad);

    /// <summary>Stops the previous movement, which would otherwise move the content on.</summary>
    private void Glide(Vector2 offset, float duration, Ease ease)
    {
        (start, goal) = (getContentOffset(), offset);
        move?.Stop();
        move = new Tween(this, duration, share => Place(Vector2.Lerp(start, goal, share)))
            .With(ease).Unscaled().Then(onMoveComplete);
        onScrolling();
    }

    private void Place(Vector2 offset)
    {
        container?.LocalPosition = new Vector3(offset, container.LocalPosition.Z);
        onScrolling();
    }

    private bool FollowsOther(PointerEvent e) => isHeld && finger != e && finger is { Dragged: not null };

    private Vector2? PointOf(PointerEvent e) => View.LocalPoint(e.Position, e.PressCamera);

    private void Adopt()
    {
        if (Content is { } content) HangOnCorner(content);
        HangOnCorner(View);

        static void HangOnCorner(UiRect rect) =>
            (rect.Pivot, rect.AnchorMin, rect.AnchorMax) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
    }
}
