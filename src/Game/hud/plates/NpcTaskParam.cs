/// <summary>The task mark for an NPC of the city.</summary>
[ForScripts]
public sealed class NpcTaskParam
{
    public int npcId;
    public int taskState;
}
