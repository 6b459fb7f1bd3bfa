namespace MORV.EntityExt.Buffers;

/// <summary>While its master lives, the bearer runs faster.</summary>
[BuffKind(BuffTypeEnum.Pet_A_BaoZou)]
public sealed class BaoZouBuff : MasterEventBuff
{
    protected override int LeastArgs => 2;

    protected override bool NeedsLivingMaster => true;

    protected override void Begin() => ChangeMoveSpeed(GetArgs(1) + FightMath.ExactShare(Entity.BaseMoveSpeed, GetArgs(0)));
}
