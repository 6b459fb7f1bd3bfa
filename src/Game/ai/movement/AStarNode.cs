namespace MORV.SceneExt;

/// <summary>A square that a search has reached. Costs count in squares.</summary>
public sealed class AStarNode(int x, int y)
{
    public int x { get; } = x;

    public int y { get; } = y;

    /// <summary>From the start.</summary>
    public float nodeTotalCost;

    /// <summary>From the start and straight on to the goal.</summary>
    public float estimatedCost;
    public AStarNode? previous;

    /// <summary>The search has been here, and whether it waits to go on from here.</summary>
    internal bool IsReached, IsOpen;

    internal float DistanceTo(AStarNode other) => MathF.Sqrt((x - other.x) * (x - other.x) + (y - other.y) * (y - other.y));
}
