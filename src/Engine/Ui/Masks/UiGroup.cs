namespace Engine;

/// <summary>Fades, disables or opens for touches everything below it in one go.</summary>
[ForScripts]
public sealed partial class UiGroup : Component
{
    private float alpha = 1;
    private bool isInteractive = true;
    private bool takesTouches = true;
    private bool ignoresGroupsAbove;

    [Stored]
    public float Alpha
    {
        get => alpha;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (alpha == value) return;
            alpha = value;
            if (IsRunning) Canvas.Restructure(Object);
        }
    }

    /// <summary>Off, the controls below cannot be used and look so.</summary>
    [Stored]
    public bool IsInteractive
    {
        get => isInteractive;
        set
        {
            if (isInteractive == value) return;
            isInteractive = value;
            RefreshControls();
        }
    }

    /// <summary>Off, touches pass through everything below.</summary>
    [Stored]
    public bool TakesTouches
    {
        get => takesTouches;
        set
        {
            if (takesTouches == value) return;
            takesTouches = value;
            if (IsRunning) Canvas.Restructure(Object);
        }
    }

    [Stored]
    public bool IgnoresGroupsAbove
    {
        get => ignoresGroupsAbove;
        set
        {
            if (ignoresGroupsAbove == value) return;
            ignoresGroupsAbove = value;
            if (IsRunning) Changed();
        }
    }

    protected override void OnEnable() => Changed();

    protected override void OnDisable() => Changed();

    private void Changed()
    {
        Canvas.Restructure(Object);
        RefreshControls();
    }

    private void RefreshControls()
    {
        if (Object is null or { IsStored: true }) return;
        foreach (var control in Object.GetAllBelow<UiControl>()) control.RefreshState();
    }
}
