using System.Numerics;

namespace Engine;

/// <summary>
/// Shows what lies below it only where the element on its own object is opaque. Touches count in its whole rectangle.
/// </summary>
[ForScripts]
public sealed partial class UiMask : Component, ITouchFilter
{
    private bool showsGraphic = true;

    /// <summary>Whether the masking element is seen itself.</summary>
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
