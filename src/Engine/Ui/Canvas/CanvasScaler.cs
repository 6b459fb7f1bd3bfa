namespace Engine;

/// <summary>
/// The screen units for a unit of the canvas. Always one, since screen units already fit every window; the choice of side is only
/// stored.
/// </summary>
public sealed partial class CanvasScaler : Component
{
    /// <summary>0 follows the screen's width, 1 its height.</summary>
    [Stored] public float MatchedSide { get; set; }

    public float Scale => 1;
}
