namespace Engine;

/// <summary>An element that can be used. Its tint shows whether it is pressed, pointed at or disabled.</summary>
[ForScripts]
public partial class UiControl : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit, ISelect, IDeselect
{
    private static readonly List<UiControl> Fading = [];

    private bool isInteractive = true;
    private bool isPressed;
    private bool isPointedAt;
    private Color fadeFrom;
    private Color fadeTo = Color.White;
    private float fadeAge;

    /// <summary>The element that gets the tint; null for the one on the same object.</summary>
    [Stored] public UiGraphic? Graphic { get; set; }

    /// <summary>Whether the tint changes with the state.</summary>
    [Stored] public bool ShowsState { get; set; } = true;

    [Stored] public Color NormalTint { get; set; } = Color.White;

    [Stored] public Color PointedTint { get; set; } = new(0.96f, 0.96f, 0.96f);

    [Stored] public Color PressedTint { get; set; } = new(0.78f, 0.78f, 0.78f);

    [Stored] public Color OffTint { get; set; } = new(0.78f, 0.78f, 0.78f, 0.5f);

    /// <summary>Real seconds for the change from one tint to the next.</summary>
    [Stored] public float FadeTime { get; set; } = 0.1f;

    /// <summary>Whether the control itself is enabled; a group above can still disable it.</summary>
    [Stored]
    public bool IsInteractive
    {
        get => isInteractive;
        set
        {
            if (isInteractive == value) return;
            isInteractive = value;
            RefreshState();
        }
    }

    /// <summary>Whether it can be used now.</summary>
    public bool IsUsable
    {
        get
        {
            if (!isInteractive || !IsRunning) return false;
            for (var at = Object; at is not null; at = at.Parent)
            {
                if (at.Get<UiGroup>() is not { IsRunning: true } group) continue;
                if (!group.IsInteractive) return false;
                if (group.IgnoresGroupsAbove) return true;
            }
            return true;
        }
    }

    private UiGraphic? Shown => Graphic.IfExists() ?? Get<UiGraphic>();

    public virtual void OnPointerDown(PointerEvent e)
    {
        isPressed = true;
        RefreshState();
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        isPressed = false;
        RefreshState();
    }

    public virtual void OnPointerEnter(PointerEvent e)
    {
        isPointedAt = true;
        RefreshState();
    }

    public virtual void OnPointerExit(PointerEvent e)
    {
        isPointedAt = false;
        RefreshState();
    }

    public virtual void OnSelect(UiEvent e) { }

    public virtual void OnDeselect(UiEvent e) { }

    internal static void StepFades()
    {
        for (var i = Fading.Count - 1; i >= 0; i--)
        {
            var control = Fading[i];
            control.fadeAge += Clock.UnscaledFrameTime;
            var share = control.FadeTime > 0 ? Math.Min(control.fadeAge / control.FadeTime, 1) : 1;
            if (control.Shown is { } graphic) graphic.Tint = Color.Lerp(control.fadeFrom, control.fadeTo, share);
            if (share >= 1) Fading.RemoveAt(i);
        }
    }

    internal static void Reset() => Fading.Clear();

    internal void RefreshState() => ShowState(atOnce: false);

    protected override void OnEnable() => ShowState(atOnce: true);

    protected override void OnDisable()
    {
        (isPressed, isPointedAt) = (false, false);
        Fading.Remove(this);
        // A button that its own click disables would stay as dark as it was while it was pressed.
        if (ShowsState && Shown is { } graphic) graphic.Tint = Color.White;
    }

    internal void ShowState(bool atOnce)
    {
        if (!IsRunning || !ShowsState || Shown is not { } graphic) return;
        var tint = !IsUsable ? OffTint : isPressed ? PressedTint : isPointedAt ? PointedTint : NormalTint;
        if (atOnce || FadeTime <= 0)
        {
            Fading.Remove(this);
            graphic.Tint = fadeTo = tint;
            return;
        }
        if (tint == fadeTo) return;
        (fadeFrom, fadeTo, fadeAge) = (graphic.Tint, tint, 0);
        if (!Fading.Contains(this)) Fading.Add(this);
    }
}
