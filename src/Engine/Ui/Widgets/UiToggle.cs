namespace Engine;

/// <summary>A switch with a mark that is visible while it is on.</summary>
[ForScripts]
public sealed partial class UiToggle : UiControl, IPointerClick, ISubmit
{
    private static int switches;

    private UiGraphic? mark;
    private bool isOn;
    private UiToggleGroup? group;

    /// <summary>Visible while the toggle is on.</summary>
    [Stored]
    public UiGraphic? Mark
    {
        get => mark;
        set
        {
            mark = value;
            ShowMark();
        }
    }

    [Stored]
    public bool IsOn
    {
        get => isOn;
        set => Switch(value, tells: true);
    }

    /// <summary>At most one toggle of a group is on.</summary>
    [Stored]
    public UiToggleGroup? Group
    {
        get => group;
        set
        {
            if (group == value) return;
            group?.Leave(this);
            group = value;
            if (IsRunning) group.IfExists()?.Join(this);
        }
    }

    public Action<bool>? Changed { get; set; }

    /// <summary>The number of its latest switch to on among those of all toggles.</summary>
    internal int SwitchedOnAt { get; private set; }

    /// <summary>Switches without calling the listeners.</summary>
    public void SetQuietly(bool on) => Switch(on, tells: false);

    public void OnPointerClick(PointerEvent e) => Flip();

    public void OnSubmit(UiEvent e) => Flip();

    protected override void OnEnable()
    {
        base.OnEnable();
        ShowMark();
        group.IfExists()?.Join(this);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        group?.Leave(this);
    }

    private void Flip()
    {
        if (IsUsable && !(isOn && group.IfExists() is { AllowsNone: false })) IsOn = !isOn;
    }

    private void Switch(bool on, bool tells)
    {
        if (isOn == on) return;
        isOn = on;
        if (on) SwitchedOnAt = ++switches;
        ShowMark();
        if (on && IsRunning) group.IfExists()?.SwitchedOn(this, tells);
        if (tells && IsReady) Listeners.Call(Changed, isOn);
    }

    private void ShowMark()
    {
        if (IsRunning && mark.Exists()) mark.Enabled = isOn;
    }
}
