namespace Engine;

/// <summary>Lets the elements of the canvas on the same object take touches.</summary>
public sealed partial class UiRaycaster : Component
{
    /// <summary>Whether elements turned away from the camera take none.</summary>
    [Stored] public bool IgnoresReversed { get; set; } = true;

    protected override void OnEnable() => Canvas.HostOf(Object)?.RestructureLater();

    protected override void OnDisable() => Canvas.HostOf(Object)?.RestructureLater();
}
