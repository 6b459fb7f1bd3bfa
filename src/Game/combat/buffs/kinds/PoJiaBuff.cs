/*
 * Each result of a hit rolls separately; success adds a fixed amount and a share of the target's
 * maximum armor to the armor taken.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Some hits take more armor.</summary>
[BuffKind(BuffTypeEnum.Pet_A_PoJia)]
public sealed class PoJiaBuff : HitBuff
{
    protected override int LeastArgs => 3;

    protected override void Normal(ComputeContext context)
    {
        foreach (var result in context.DamageResults)
            if (Succeeds(GetArgs(0))) result.Armor += GetArgs(2) + FightMath.ExactShare(result.Target.MaxArmor, GetArgs(1));
    }
}
