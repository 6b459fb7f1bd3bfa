namespace MORV.EntityExt;

/// <summary>Whom a group attacks together: the one whom its leader strikes again and again.</summary>
public sealed class GroupBlackBoard
{
    /// <summary>The leader; 0 for none.</summary>
    public long OwnerGId;
    public long TargetGID;

    /// <summary>The leader's hits on the target in a row.</summary>
    public int AttackNum;
}
