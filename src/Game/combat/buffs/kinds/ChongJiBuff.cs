namespace MORV.EntityExt.Buffers;

/// <summary>Hits with much damage for the target's level take more armor.</summary>
[BuffKind(BuffTypeEnum.Pet_A_ChongJi)]
public sealed class ChongJiBuff : HitBuff
{
    protected override int LeastArgs => 3;

    protected override void Normal(ComputeContext context)
    {
        foreach (var result in context.DamageResults)
        {
            if (result.Final >= (long)result.Target.level * GetArgs(1) && Succeeds(GetArgs(0)))
                result.Armor += FightMath.ExactShareUp(result.Target.MaxArmor, GetArgs(2));
        }
    }
}
