namespace MORV.EntityExt.Buffers;

/// <summary>
/// Locks the bearer's speed at a share of what it was. Other changes of speed take effect when the buff ends. A
/// second such buff changes nothing.
/// </summary>
[BuffKind(BuffTypeEnum.Skill_XuanFengZhan)]
public sealed class XuanFengZhanBuff : LocalBuff
{
    private bool holds;

    protected override void OnActive()
    {
        holds = Fighter is { mIsLockMoveSpeed: false, mData: not null };
        if (!holds) return;
        var speed = Fighter.mData!.MoveSpeed;
        (Fighter.mIsLockMoveSpeed, Fighter.mLockTempMoveSpeed) = (true, speed);
        Entity.MoveSpeed = FightMath.ExactShare(speed, Entity.GetAttrValue(FightAttrId.Skill6MovingReturnPro));
    }

    protected override void OnDeActive()
    {
        if (!holds) return;
        Entity.MoveSpeed = Fighter.mLockTempMoveSpeed;
        (Fighter.mIsLockMoveSpeed, Fighter.mLockTempMoveSpeed) = (false, 0);
    }
}
