/*
 * `Before` rolls once for a blow and, on success, raises the two attributes that pierce defence.
 * `After` takes them back and flags the results. A nonzero `AddPro` is what tells `After` that the
 * roll succeeded.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Some hits ignore a part of the target's defence.</summary>
[BuffKind(BuffTypeEnum.Pet_A_ChuanCi)]
public sealed class ChuanCiBuff : HitBuff
{
    private int AddPro;

    protected override int LeastArgs => 3;

    /// <summary>
    /// A nonzero argument 2 limits the buff to skills for which `IsAttack0` holds.
    /// </summary>
    protected override bool Concerns(ComputeContext context) =>
        base.Concerns(context) && (GetArgs(2) == 0 || context.SkillBase.IsAttack0());

    protected override void Before(ComputeContext context, List<EntityBase> defs)
    {
        if (!Succeeds(GetArgs(0))) return;
        AddPro = GetArgs(1) + FinalAddRatio;
        ChangeAttr(FightAttrId.UnPhyDefPro, AddPro);
        ChangeAttr(FightAttrId.UnMagDefPro, AddPro);
    }

    protected override void After(ComputeContext context)
    {
        if (AddPro == 0) return;
        AddPro = 0;
        TakeBack();
        foreach (var result in context.DamageResults) result.TypeFlags |= FormulaConst.Damage_Flag_TouXi;
    }

    protected override void OnActive()
    {
        // A value left over from an earlier activation would make `After` flag a blow that had no
        // successful roll.
        AddPro = 0;
        base.OnActive();
    }
}
