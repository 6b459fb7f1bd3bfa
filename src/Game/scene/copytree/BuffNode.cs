namespace CopyScene;

/// <summary>Kept for stored texts; it has no effect.</summary>
public sealed class BuffNode : ActionNode
{
    public int targetID;
    public int nodeID;
    public string position = "";

    public BuffNode() => tips = "刷buff";

    public void BuffNodeInit(int targetID, int nodeID, string position) =>
        (this.targetID, this.nodeID, this.position) = (targetID, nodeID, position);
}
