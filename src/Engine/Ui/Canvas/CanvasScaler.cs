namespace Engine;

/// <summary>
/// The side of the screen whose length a canvas would follow. It is only stored, since screen units already fit every window.
/// </summary>
public sealed partial class CanvasScaler : Component
{
    /// <summary>0 follows the screen's width, 1 its height.</summary>
    [Stored] public float MatchedSide { get; set; }
}
