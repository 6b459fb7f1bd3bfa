namespace Engine;

/// <summary>
/// Says how many screen units a unit of the canvas takes. Since screen units fit every window already, that is always one; the
/// choice of side is kept for those who set it.
/// </summary>
public sealed partial class CanvasScaler : Component
{
    /// <summary>0 follows the screen's width, 1 its height.</summary>
    [Stored] public float MatchedSide { get; set; }

    public float Scale => 1;
}
