/// <summary>A way through several maps, as far as it is still to be walked.</summary>
public sealed class CrossMoveInfo
{
    public List<MoveInfo> moveInfoList = [];

    /// <summary>Called at the end of the last leg.</summary>
    public Action? cbArrived;

    /// <summary>Whether the end has a height; otherwise it lies on the ground.</summary>
    public bool isVector3Pos;
}
