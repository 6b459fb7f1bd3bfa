namespace MORV.EntityExt.Buffers;

/// <summary>Plays the animation of a stunned entity until its last stun ends.</summary>
[BuffKind(BuffTypeEnum.Stun)]
public sealed class StunBuff : StateBuff
{
    private const float NotKept = -1;

    protected override void OnActive()
    {
        base.OnActive();
        Entity.SetAnimatorState((int)EntityAnimationTransitionValue.State_Dizzy);
        Entity.SetAnimatorKeepTime(float.MaxValue);
    }

    protected override void OnDeActive()
    {
        if (IsOnlyOne) Entity.SetAnimatorKeepTime(NotKept);
    }
}
