/*
 * Keeps a number between two bounds and draws it by the anchors of a fill and a handle, or by the
 * fill amount of an image. Pointer input becomes a Share of the track in Follow, and OnMove adds
 * steps to Value. Both end in Set, which rounds, limits and stores the value, redraws, and calls
 * Changed if asked to. Setters of parts, direction and bounds redraw by themselves, but nothing is
 * drawn until the slider runs, so OnEnable draws what was set before.
 */
using System.Numerics;

namespace Engine;

[ForScripts]
public enum SliderDirection
{
    Rightwards,
    Leftwards,
    Upwards,
    Downwards,
}

/// <summary>A value on a line, set by dragging. Fill and handle move within their parents.</summary>
[ForScripts]
public sealed partial class UiSlider : UiControl, IDrag, IPrepareDrag, IMove
{
    private UiRect? fill;
    private UiRect? handle;
    private SliderDirection direction;
    private float least;
    private float most = 1;
    private float value;
    private bool isWhole;
    private Vector2 grip;

    [Stored]
    public UiRect? Fill
    {
        get => fill;
        set => Change(ref fill, value);
    }

    [Stored]
    public UiRect? Handle
    {
        get => handle;
        set => Change(ref handle, value);
    }

    [Stored]
    public SliderDirection Direction
    {
        get => direction;
        set => Change(ref direction, value);
    }

    [Stored]
    public float Least
    {
        get => least;
        set => ChangeRange(ref least, value);
    }

    [Stored]
    public float Most
    {
        get => most;
        set => ChangeRange(ref most, value);
    }

    /// <summary>Whether the value is always a whole number.</summary>
    [Stored]
    public bool IsWhole
    {
        get => isWhole;
        set
        {
            isWhole = value;
            // Rounds the present value at once, and listeners hear of it if that changes it.
            Value = this.value;
        }
    }

    [Stored]
    public float Value
    {
        get => value;
        set => Set(value, tells: true);
    }

    /// <summary>The value's position between its bounds, 0 to 1.</summary>
    public float Share
    {
        // An empty or inverted range counts as 0, which also avoids a division by zero.
        get => most > least ? Math.Clamp((value - least) / (most - least), 0, 1) : 0;
        // Goes through Value, so rounding applies: 0.26 of a whole range from 0 to 10 gives 2.6,
        // then 3.
        set => Value = float.Lerp(least, most, value);
    }

    public Action<float>? Changed { get; set; }

    private int Axis => direction is SliderDirection.Rightwards or SliderDirection.Leftwards ? 0 : 1;

    private bool IsReversed => direction is SliderDirection.Leftwards or SliderDirection.Downwards;

    /// <summary>Sets the value without calling the listeners.</summary>
    public void SetQuietly(float value) => Set(value, tells: false);

    public void OnPrepareDrag(PointerEvent e) => e.DragsAtOnce = true;

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        // A press on the handle doesn't move it; a press next to it moves it to the pointer.
        var onHandle = handle.Exists() ? handle.LocalPoint(e.Position, e.PressCamera) : null;
        var isGripped = onHandle is { } local && handle!.Contains(local);
        // The offset from the handle's centre stays for the drag; Follow subtracts it, so that a
        // gripped handle keeps its place under the pointer.
        grip = isGripped ? onHandle!.Value - handle!.Centre : Vector2.Zero;
        if (!isGripped) Follow(e);
    }

    public void OnDrag(PointerEvent e) => Follow(e);

    public void OnMove(MoveEvent e)
    {
        // On a leftwards slider, a move to the left (-1) becomes +1 and raises the value.
        var step = e.Direction[Axis] * (IsReversed ? -1 : 1);
        if (IsUsable && step != 0) Value += step * (isWhole ? 1 : (most - least) * 0.1f);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Show();
    }

    private void Follow(PointerEvent e)
    {
        // The handle's parent is the track; without a handle, the fill's parent takes its place.
        var track = (handle.IfExists() ?? fill.IfExists())?.Object.Parent?.Rect;
        if (!IsUsable || track is null || track.Size[Axis] <= 0) return;
        if (track.LocalPoint(e.Position, e.PressCamera) is not { } local) return;
        // On a track of 200, a pointer 50 from its start gives 0.25, or 0.75 if reversed. Beyond
        // the ends the share stays at 0 or 1.
        var share = Math.Clamp((local - grip - track.Min)[Axis] / track.Size[Axis], 0, 1);
        Share = IsReversed ? 1 - share : share;
    }

    private void Set(float wanted, bool tells)
    {
        if (float.IsNaN(wanted)) return;
        // Math.Clamp throws if its bounds are inverted, which happens while Least is raised before
        // Most. The value is then Least.
        wanted = Math.Clamp(isWhole ? MathF.Round(wanted) : wanted, least, Math.Max(least, most));
        if (value == wanted) return;
        value = wanted;
        Show();
        if (tells && IsReady) Listeners.Call(Changed, value);
    }

    private void Change<T>(ref T field, T wanted)
    {
        field = wanted;
        Show();
    }

    private void ChangeRange(ref float bound, float wanted)
    {
        bound = wanted;
        // Brings the value into the new range and calls the listeners if it had to change.
        Value = value;
        // Needed even if the value stayed: 5 moves from the middle to a quarter when Most goes
        // from 10 to 20.
        Show();
    }

    private void Show()
    {
        if (!IsRunning) return;
        // Measured from the left or lower end. Leftwards with Share 0.3 gives 0.7: the fill spans
        // 0.7 to 1 and the handle sits at 0.7.
        var share = IsReversed ? 1 - Share : Share;
        if (fill.Exists())
        {
            if (fill.Get<UiImage>() is { Mode: ImageMode.Filled } image) image.FillAmount = Share;
            else SetAnchors(fill, IsReversed ? share : 0, IsReversed ? 1 : share);
        }
        if (handle.Exists()) SetAnchors(handle, share, share);
    }

    /// <summary>
    /// Changes only the anchors along the slider's axis and keeps those across it.
    /// </summary>
    private void SetAnchors(UiRect rect, float from, float to)
    {
        var (min, max) = (rect.AnchorMin, rect.AnchorMax);
        (min[Axis], max[Axis]) = (from, to);
        (rect.AnchorMin, rect.AnchorMax) = (min, max);
    }
}
