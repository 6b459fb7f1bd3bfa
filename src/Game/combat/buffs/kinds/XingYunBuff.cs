/*
 * Lowers the final damage of the bearer's own result by the share in argument 1, but not below 0.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Some hits do less damage to its bearer.</summary>
[BuffKind(BuffTypeEnum.Pet_A_XingYun)]
public sealed class XingYunBuff : HitBuff
{
    protected override int LeastArgs => 2;

    /// <summary>
    /// Lets all hits through, since `Normal` itself looks for the bearer among the targets.
    /// </summary>
    protected override bool Concerns(ComputeContext context) => true;

    protected override void Normal(ComputeContext context)
    {
        foreach (var result in context.DamageResults)
        {
            if (result.Target != Entity) continue;
            if (Succeeds(GetArgs(0)))
                result.Final = Math.Max(0, FightMath.Cut(result.Final * (1 - GetArgs(1) / Constants.UnitOfPercent)));
            // One roll per hit, even if it failed.
            return;
        }
    }
}
