namespace MORV.EntityExt.Buffers;

/// <summary>The frozen stand as they were caught.</summary>
[BuffKind(BuffTypeEnum.Freeze)]
public sealed class FreezeStateBuff : StateBuff
{
    protected override void OnActive()
    {
        base.OnActive();
        if (IsOnlyOne) Entity.SetAnimatorSpeed(0);
    }

    protected override void OnDeActive()
    {
        if (IsOnlyOne) Entity.SetAnimatorSpeed(1);
    }
}
