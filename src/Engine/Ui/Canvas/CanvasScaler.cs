namespace Engine;

/// <summary>Only keeps its setting: <see cref="Screen"/> already measures every window in units that fit it.</summary>
public sealed partial class CanvasScaler : Component
{
    /// <summary>0 follows the screen's width, 1 its height.</summary>
    [Stored] public float MatchedSide { get; set; }
}
