/// <summary>Which task mark a figure of the town gets.</summary>
[ForScripts]
public sealed class NpcTaskParam
{
    public int npcId;
    public int taskState;
}
