/*
 * Rolls once against argument 0 for the whole hit; on success `After` clears the rebound of its
 * results and removes the extra results flagged as reflected.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Some hits neither rebound nor are reflected.</summary>
[BuffKind(BuffTypeEnum.Pet_A_TouXi)]
public sealed class TouXiBuff : HitBuff
{
    protected override int LeastArgs => 1;

    protected override void After(ComputeContext context)
    {
        if (!Succeeds(GetArgs(0))) return;
        foreach (var result in context.DamageResults) result.Rebound = 0;
        context.ExtDamageResults.RemoveAll(static extra => (extra.TypeFlags & FormulaConst.Damage_Flag_Reflect) != 0);
    }
}
