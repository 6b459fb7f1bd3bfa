/*
 * Turns pointer positions into a value from 0 to 1 and draws it by setting the handle's anchors
 * along one axis. A press or drag goes through Follow to Value, and Set limits it, moves the
 * handle and calls Changed. UiScrollView listens to Changed to move its content, and reports the
 * content's own moves back through Seen and SetQuietly.
 */
namespace Engine;

/// <summary>Shows which part of a content is visible, and scrolls it. The handle moves within its parent.</summary>
[ForScripts]
public sealed partial class UiScrollBar : UiControl, IDrag, IPrepareDrag
{
    private UiRect? handle;
    private bool isVertical;
    private float value;
    private float seen = 0.2f;
    private float grip;

    [Stored]
    public UiRect? Handle
    {
        get => handle;
        set
        {
            handle = value;
            Show();
        }
    }

    [Stored]
    public bool IsVertical
    {
        get => isVertical;
        set
        {
            isVertical = value;
            Show();
        }
    }

    /// <summary>0 at the left or lower end, 1 at the right or upper end.</summary>
    [Stored]
    public float Value
    {
        get => value;
        set => Set(value, tells: true);
    }

    /// <summary>The visible fraction of the content, which is the handle's length.</summary>
    [Stored]
    public float Seen
    {
        get => seen;
        set
        {
            // The lower limit keeps a handle to grip however long the content is. At 1 the handle
            // fills its track and Follow has no way left to move it.
            value = Math.Clamp(value, 0.02f, 1);
            if (seen == value) return;
            seen = value;
            Show();
        }
    }

    public Action<float>? Changed { get; set; }

    private int Axis => isVertical ? 1 : 0;

    /// <summary>
    /// With Value instead, a scroll view's report would come back through Changed and set its
    /// Position, which stops inertia.
    /// </summary>
    public void SetQuietly(float value) => Set(value, tells: false);

    public void OnPrepareDrag(PointerEvent e) => e.DragsAtOnce = true;

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        var at = handle.Exists() ? handle.LocalPoint(e.Position, e.PressCamera) : null;
        var isGripped = at is { } local && handle!.Contains(local);
        // Kept for the whole drag, so that the handle doesn't jump its centre to the pointer.
        grip = isGripped ? (at!.Value - handle!.Centre)[Axis] : 0;
        if (!isGripped) Follow(e);
    }

    public void OnDrag(PointerEvent e) => Follow(e);

    protected override void OnEnable()
    {
        base.OnEnable();
        Show();
    }

    private void Follow(PointerEvent e)
    {
        var track = handle.IfExists()?.Object.Parent?.Rect;
        if (!IsUsable || track is null || track.LocalPoint(e.Position, e.PressCamera) is not { } local) return;
        var free = track.Size[Axis] * (1 - seen);
        // On a track of 200 with seen 0.25, a pointer 100 from the start and no grip give (100 -
        // 25) / 150 = 0.5.
        if (free > 0) Value = ((local - track.Min)[Axis] - grip - track.Size[Axis] * seen / 2) / free;
    }

    private void Set(float wanted, bool tells)
    {
        wanted = float.IsNaN(wanted) ? 0 : Math.Clamp(wanted, 0, 1);
        if (value == wanted) return;
        value = wanted;
        Show();
        if (tells && IsReady) Listeners.Call(Changed, value);
    }

    private void Show()
    {
        if (!IsRunning || !handle.Exists()) return;
        var (min, max) = (handle.AnchorMin, handle.AnchorMax);
        // Value 0.5 and seen 0.2 give anchors from 0.4 to 0.6.
        min[Axis] = value * (1 - seen);
        max[Axis] = min[Axis] + seen;
        (handle.AnchorMin, handle.AnchorMax) = (min, max);
    }
}
