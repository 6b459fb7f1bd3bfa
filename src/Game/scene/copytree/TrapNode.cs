namespace CopyScene;

/// <summary>Kept for stored texts; it has no effect.</summary>
public sealed class TrapNode : ActionNode
{
    public int targetID;
    public int nodeID;
    public string position = "";

    public TrapNode() => tips = "刷陷阱";

    public void TrapNodeInit(int targetID, int nodeID, string position) =>
        (this.targetID, this.nodeID, this.position) = (targetID, nodeID, position);
}
