/// <summary>The rest of a path through several maps.</summary>
public sealed class CrossMoveInfo
{
    public List<MoveInfo> moveInfoList = [];

    /// <summary>Called at the end of the last map's path.</summary>
    public Action? cbArrived;

    /// <summary>Whether the destination has a height; otherwise it lies on the ground.</summary>
    public bool isVector3Pos;
}
