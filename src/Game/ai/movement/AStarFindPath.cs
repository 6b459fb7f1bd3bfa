namespace MORV.SceneExt;

/// <summary>
/// Finds paths over the squares of the current scene's walk grid. The number of a square tells how far the ground around it is
/// free, so the search jumps over open ground and ends as soon as the goal lies within free ground.
/// </summary>
public sealed class AStarFindPath
{
    private const int MostExpansions = 1000;
    private const float Diagonal = 1.4142135f;
    private const float Slack = 0.1f;

    private readonly List<AStarNode> _openList = [];
    private int[,] _indexArray = new int[0, 0];
    private AStarNode?[,] _nodeArr = new AStarNode?[0, 0];
    private AStarNode _endNode = new(0, 0);

    /// <summary>The squares from the start to one near the goal; null if there is no path.</summary>
    public List<AStarNode>? FindPath(Vector3 start, Vector3 end)
    {
        _openList.Clear();
        if (ScenesManager.Instance.currentScene?.aPathing is not { } grid) return null;
        _indexArray = grid.indexArray;
        _nodeArr = new AStarNode?[_indexArray.GetLength(0), _indexArray.GetLength(1)];
        var ((startX, startY), (endX, endY)) = (grid.GetAPathingIndex(start), grid.GetAPathingIndex(end));
        if (!IsInside(startX, startY) || !IsInside(endX, endY)) return null;
        _endNode = NodeAt(endX, endY);
        var node = NodeAt(startX, startY);
        Open(node);
        var expansions = 0;
        while (_openList.Count > 0 && expansions < MostExpansions)
        {
            node = TakeNext();
            if (IsNearGoal(node)) break;
            Expand(node);
            expansions++;
        }
        if (IsNearGoal(node))
        {
            GameLogManager.Instance.Log(GameLogDefine.Default,
                $"FindPath *************************************** {expansions} {_openList.Count} {node.DistanceTo(_endNode)}");
            return CalculatePath(node);
        }
        GameLogManager.Instance.LogWarning(GameLogDefine.Default,
            $"Goal Not Found*************************************** {_openList.Count}    {node.DistanceTo(_endNode)}");
        return null;
    }

    private static List<AStarNode> CalculatePath(AStarNode last)
    {
        var path = new List<AStarNode>();
        for (var at = last; at is not null; at = at.previous) path.Add(at);
        path.Reverse();
        return path;
    }

    private bool IsInside(int x, int y) => (uint)x < (uint)_nodeArr.GetLength(0) && (uint)y < (uint)_nodeArr.GetLength(1);

    private AStarNode NodeAt(int x, int y) => _nodeArr[x, y] ??= new AStarNode(x, y);

    private bool IsNearGoal(AStarNode node) => node.DistanceTo(_endNode) <= _indexArray[node.x, node.y] * Diagonal + Slack;

    private void Open(AStarNode node)
    {
        node.IsReached = node.IsOpen = true;
        _openList.Add(node);
    }

    private AStarNode TakeNext()
    {
        var best = 0;
        for (var i = 1; i < _openList.Count; i++)
            if (_openList[i].estimatedCost < _openList[best].estimatedCost) best = i;
        var node = _openList[best];
        _openList.RemoveAt(best);
        node.IsOpen = false;
        return node;
    }

    /// <summary>Reaches the squares of a ring around the node; the more free ground, the wider the ring.</summary>
    private void Expand(AStarNode node)
    {
        var room = _indexArray[node.x, node.y];
        // A path may begin on blocked ground.
        var radius = room == 1 || (room <= 0 && _openList.Count == 0) ? 1 : room / 2;
        for (var dx = -radius; dx <= radius; dx++)
        {
            SetNeighbour(node, dx, radius);
            SetNeighbour(node, dx, -radius);
        }
        for (var dy = 1 - radius; dy < radius; dy++)
        {
            SetNeighbour(node, radius, dy);
            SetNeighbour(node, -radius, dy);
        }
    }

    private void SetNeighbour(AStarNode node, int dx, int dy)
    {
        var (x, y) = (node.x + dx, node.y + dy);
        if (!IsInside(x, y) || _indexArray[x, y] == 0) return;
        var next = NodeAt(x, y);
        var cost = node.nodeTotalCost + node.DistanceTo(next);
        var estimate = cost + next.DistanceTo(_endNode);
        if (next.IsReached && estimate >= next.estimatedCost) return;
        (next.nodeTotalCost, next.estimatedCost, next.previous) = (cost, estimate, node);
        if (!next.IsOpen) Open(next);
    }
}
