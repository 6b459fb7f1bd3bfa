using System.Numerics;

namespace Engine;

/// <summary>Movement without a touch: inertia, springing back, and reports of moves. A view at rest costs nothing.</summary>
public partial class UiScrollView
{
    private static readonly List<UiScrollView> Awake = [];

    private Action<float>? acrossDragged;
    private Action<float>? upDragged;
    private bool isAwake;
    private Vector2 dragStart;
    private Vector2 contentStart;
    private Vector2 lastMin;
    private double lastTime;
    private Vector2 wheelWay;
    private Vector2 lastPosition = new(float.NaN);

    internal static void StepAll()
    {
        for (var i = Awake.Count - 1; i >= 0; i--)
            if (i < Awake.Count) Awake[i].Step(Clock.UnscaledFrameTime);
    }

    internal static void Reset() => Awake.Clear();

    /// <summary>Called when the content has moved or will move.</summary>
    internal void Wake()
    {
        if (isAwake || !IsRunning) return;
        isAwake = true;
        Awake.Add(this);
        if (content.Exists()) (lastMin, lastTime) = (ContentArea().Min, Clock.RealSeconds);
    }

    private void Rest()
    {
        isAwake = false;
        Awake.Remove(this);
    }

    private void Step(float seconds)
    {
        if (!content.Exists())
        {
            Rest();
            return;
        }
        if (wheelWay != Vector2.Zero) FollowWheel(seconds);
        var area = ContentArea();
        var excess = Limit == ScrollLimit.None ? Vector2.Zero : Excess(area, Vector2.Zero);
        var now = Clock.RealSeconds;
        if (IsDragged)
        {
            // By real time: a long frame runs as several steps, the first of which gets the whole movement of the touch.
            var passed = (float)(now - lastTime);
            // Averaged over several frames, since touches aren't synchronous with frames.
            if (passed > 0) Velocity = Vector2.Lerp(Velocity, (area.Min - lastMin) / passed, Math.Min(passed * 10, 1));
        }
        else if (excess != Vector2.Zero || Velocity != Vector2.Zero)
        {
            MoveBy(new Vector2(Run(0, excess.X, seconds), Run(1, excess.Y, seconds)));
            area = ContentArea();
        }
        (lastMin, lastTime) = (area.Min, now);
        // Listeners may move the content, too.
        var hasMoved = ReportMove() || (content.Exists() && ContentArea().Min != lastMin);
        if (!hasMoved && !IsDragged && (Velocity, excess, wheelWay) == default) Rest();
    }

    /// <summary>Moves the content by the wheel: quickly at first, then more and more slowly.</summary>
    private void FollowWheel(float seconds)
    {
        var step = wheelWay.LengthSquared() < 1 ? wheelWay : wheelWay * (1 - MathF.Exp(-20 * seconds));
        wheelWay -= step;
        MoveBy(step);
    }

    /// <summary>The distance that the content moves by itself along an axis.</summary>
    private float Run(int axis, float excess, float seconds)
    {
        var velocity = Velocity;
        var step = 0f;
        if (excess != 0 && Limit == ScrollLimit.Elastic)
        {
            step = MathF.Abs(excess) < 0.5f ? excess : excess * (1 - MathF.Exp(-2 * seconds / Math.Max(SpringTime, 0.001f)));
            velocity[axis] = 0;
        }
        else if (excess != 0)
        {
            (step, velocity[axis]) = (excess, 0);
        }
        else if (HasInertia)
        {
            velocity[axis] *= MathF.Pow(KeptSpeed, seconds);
            if (MathF.Abs(velocity[axis]) < 1) velocity[axis] = 0;
            step = velocity[axis] * seconds;
            if (Limit == ScrollLimit.Clamped)
            {
                var (area, move) = (ContentArea(), Vector2.Zero);
                move[axis] = step;
                step += Excess(area, move)[axis];
            }
        }
        else
        {
            velocity[axis] = 0;
        }
        Velocity = velocity;
        return step;
    }

    /// <summary>Called when the content has moved or its window has changed, before the listeners.</summary>
    private protected virtual void ContentMoved() { }

    private bool ReportMove()
    {
        var position = Position;
        ShowOnBars(position);
        ContentMoved();
        if (position == lastPosition) return false;
        var isFirst = float.IsNaN(lastPosition.X);
        lastPosition = position;
        if (!isFirst) Listeners.Call(Moved, position);
        return true;
    }

    private void ShowOnBars(Vector2 position)
    {
        if (horizontalBar.Exists()) Show(horizontalBar, 0);
        if (verticalBar.Exists()) Show(verticalBar, 1);

        void Show(UiScrollBar bar, int axis)
        {
            var (window, whole) = (Window.Size[axis], content!.Size[axis]);
            bar.Seen = whole > 0 ? Math.Min(window / whole, 1) : 1;
            bar.SetQuietly(position[axis]);
        }
    }

    private void MoveBy(Vector2 step)
    {
        if (!ScrollsAcross) step.X = 0;
        if (!ScrollsUp) step.Y = 0;
        if (step == Vector2.Zero) return;
        if (content!.Object.Parent is { } parent && Matrix4x4.Invert(ToWindow(parent), out var toParent))
            step = Vector2.TransformNormal(step, toParent);
        content.AnchoredPosition += step;
        Wake();
    }

    /// <summary>
    /// The content's area in the window's space. A content smaller than the window counts as large as the window, and stays at
    /// the side of its pivot.
    /// </summary>
    private UiArea ContentArea()
    {
        // The object only reports its next move after its present place was read.
        _ = content!.Object.ToWorld;
        var (min, max) = new UiPlacement(ToWindow(content.Object)).Cover(content.Min, content.Max);
        var missing = Vector2.Max(Window.Size - (max - min), Vector2.Zero);
        return new UiArea(min - missing * content.Pivot, max + missing * (Vector2.One - content.Pivot));
    }

    /// <summary>
    /// Converts from an object's space to the window's. Not by way of world coordinates, in which a panel that grows from nothing
    /// has no size yet.
    /// </summary>
    private protected Matrix4x4 ToWindow(SceneObject from)
    {
        var (matrix, window) = (Matrix4x4.Identity, Window.Object);
        for (var at = from; at is not null; at = at.Parent)
        {
            if (at == window) return matrix;
            matrix *= at.ToParent;
        }
        return Matrix4x4.Invert(window.ToWorld, out var fromWorld) ? matrix * fromWorld : default;
    }

    /// <summary>The distance by which a content must move back, so that there is no gap after a step.</summary>
    private Vector2 Excess(UiArea area, Vector2 step)
    {
        var window = WindowArea;
        var excess = Vector2.Zero;
        for (var axis = 0; axis < 2; axis++)
        {
            if (!(axis == 0 ? ScrollsAcross : ScrollsUp)) continue;
            var gapBefore = window.Min[axis] - area.Min[axis] - step[axis];
            var gapAfter = window.Max[axis] - area.Max[axis] - step[axis];
            if (gapBefore < -0.001f) excess[axis] = gapBefore;
            else if (gapAfter > 0.001f) excess[axis] = gapAfter;
        }
        return excess;
    }

    /// <summary>The distance that a content moves beyond its end, which grows more and more slowly.</summary>
    private static Vector2 Stretch(Vector2 excess, Vector2 window)
    {
        return new Vector2(Along(excess.X, window.X), Along(excess.Y, window.Y));

        static float Along(float way, float room) =>
            room <= 0 ? 0 : (1 - 1 / (MathF.Abs(way) * 0.55f / room + 1)) * room * MathF.Sign(way);
    }
}
