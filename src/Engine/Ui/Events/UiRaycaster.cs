namespace Engine;

/// <summary>Lets the elements of the canvas on the same object take touches.</summary>
[ForScripts]
public sealed partial class UiRaycaster : Component
{
    private bool ignoresReversed = true;

    /// <summary>Whether elements that face away from the camera ignore touches.</summary>
    [Stored]
    public bool IgnoresReversed
    {
        get => ignoresReversed;
        set
        {
            ignoresReversed = value;
            if (IsRunning) Canvas.HostOf(Object)?.RestructureLater();
        }
    }

    protected override void OnEnable() => Canvas.HostOf(Object)?.RestructureLater();

    protected override void OnDisable() => Canvas.HostOf(Object)?.RestructureLater();
}
