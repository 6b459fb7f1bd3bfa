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
        set => Change(ref alpha, Math.Clamp(value, 0, 1));
    }

    /// <summary>Whether the controls below can be used; if not, they look disabled.</summary>
    [Stored]
    public bool IsInteractive
    {
        get => isInteractive;
        set => Change(ref isInteractive, value);
    }

    /// <summary>Whether elements below take touches; if not, touches pass through them.</summary>
    [Stored]
    public bool TakesTouches
    {
        get => takesTouches;
        set => Change(ref takesTouches, value);
    }

    [Stored]
    public bool IgnoresGroupsAbove
    {
        get => ignoresGroupsAbove;
        set => Change(ref ignoresGroupsAbove, value);
    }

    protected override void OnEnable() => Canvas.Restructure(Object);

    protected override void OnDisable() => Canvas.Restructure(Object);

    private void Change<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        if (IsRunning) Canvas.Restructure(Object);
    }
}
