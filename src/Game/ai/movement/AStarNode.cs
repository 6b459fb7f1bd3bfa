namespace MORV.SceneExt;

/// <summary>A square that a search has reached. Costs are in squares.</summary>
public sealed class AStarNode(int x, int y)
{
    public int x { get; } = x;

    public int y { get; } = y;

    /// <summary>The cost from the start to this square.</summary>
    public float nodeTotalCost;

    /// <summary>The cost from the start to this square plus the straight distance to the goal.</summary>
    public float estimatedCost;
    public AStarNode? previous;

    /// <summary>Whether the search has reached this square, and whether the square waits to be expanded.</summary>
    internal bool IsReached, IsOpen;

    internal float DistanceTo(AStarNode other) => MathF.Sqrt((x - other.x) * (x - other.x) + (y - other.y) * (y - other.y));
}
