namespace MORV.EntityExt.Buffers;

/// <summary>Stops the bearer's animation while it is frozen.</summary>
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
