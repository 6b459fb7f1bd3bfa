namespace MORV.EntityExt.Buffers;

/// <summary>
/// Does more damage to targets with helpful, or harmful, buffs. The argument is a whole multiple of the
/// damage, not ten-thousandths.
/// </summary>
[BuffKind(BuffTypeEnum.Pet_A_NiJi)]
public sealed class NiJiBuff : HitBuff
{
    protected override int LeastArgs => 3;

    protected override void Normal(ComputeContext context)
    {
        foreach (var result in context.DamageResults)
        {
            if (result.Target.GetBufferCountByBenefit(GetArgs(0)) > 0)
                result.Final += FightMath.Cut((float)result.Final * GetArgs(1)) + GetArgs(2);
        }
    }
}
