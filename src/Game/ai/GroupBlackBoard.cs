namespace MORV.EntityExt;

/// <summary>The common target of a group: the target that its leader hits repeatedly.</summary>
public sealed class GroupBlackBoard
{
    /// <summary>The leader's gid; 0 for none.</summary>
    public long OwnerGId;
    public long TargetGID;

    /// <summary>The number of the leader's hits on the target in a row.</summary>
    public int AttackNum;
}
