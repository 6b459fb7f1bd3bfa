using System.Numerics;

namespace Engine;

/// <summary>
/// Shows elements below it only where the element on its own object is opaque. Touches are accepted in its whole rectangle.
/// </summary>
[ForScripts]
public sealed partial class UiMask : Component, ITouchFilter
{
    private bool showsGraphic = true;

    /// <summary>Whether the masking element itself is visible.</summary>
    [Stored]
    public bool ShowsGraphic
    {
        get => showsGraphic;
        set
        {
            showsGraphic = value;
            if (IsRunning) Canvas.HostOf(Object)?.RestructureLater();
        }
    }

    public bool Accepts(Vector2 screenPoint, Camera? camera) => Object.Rect?.IsAt(screenPoint, camera) ?? true;

    protected override void OnEnable() => Canvas.HostOf(Object)?.RestructureLater();

    protected override void OnDisable() => Canvas.HostOf(Object)?.RestructureLater();
}
