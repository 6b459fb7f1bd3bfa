namespace MORV.EntityExt;

/// <summary>The common target of a group: the one that its leader hits repeatedly.</summary>
public sealed class GroupBlackBoard
{
    /// <summary>The leader; 0 for none.</summary>
    public long OwnerGId;
    public long TargetGID;

    /// <summary>The leader's hits on the target in a row.</summary>
    public int AttackNum;
}
