/*
 * Takes a fixed amount plus a share of maximum MP from the targets of a settled hit.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Hits also take MP.</summary>
[BuffKind(BuffTypeEnum.Pet_A_XiaoLing)]
public sealed class XiaoLingBuff : SettledHitBuff
{
    protected override int LeastArgs => 3;

    protected override void After(ComputeContext context)
    {
        foreach (var result in Walk.Over(context.DamageResults))
        {
            var target = result.Target;
            // Skips a target only if it has no MP and took no damage.
            if (result.Final > 0 || target.Mp > 0)
                target.ChangeMp(-GetArgs(2) - FightMath.ExactShare(target.MaxMp, GetArgs(1)));
        }
    }
}
