namespace Engine;

/// <summary>Fades or disables everything below it, or lets touches through.</summary>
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

    /// <summary>Whether the controls below can be used; if not, they look disabled.</summary>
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

    /// <summary>Whether elements below take touches; if not, touches pass through them.</summary>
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
