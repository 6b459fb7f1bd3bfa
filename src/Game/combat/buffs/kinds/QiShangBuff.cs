namespace MORV.EntityExt.Buffers;

/// <summary>Its bearer does more damage and pays for it with HP, as long as it has enough HP.</summary>
[BuffKind(BuffTypeEnum.Pet_A_QiShang)]
public sealed class QiShangBuff : HitBuff
{
    protected override int LeastArgs => 4;

    protected override void Normal(ComputeContext context)
    {
        if (context.DamageFormula != 0 || Entity.GetHpRate() <= GetArgs(3) / Constants.UnitOfPercent) return;
        var any = false;
        foreach (var result in context.DamageResults)
        {
            if (result.Final <= 0 || !Succeeds(GetArgs(0))) continue;
            result.TypeFlags |= FormulaConst.Damage_Flag_Crit10;
            result.Final += FightMath.ExactShare(result.Final, GetArgs(1));
            any = true;
        }
        if (any) context.AddDamageResult(Entity).Final = FightMath.ExactShareUp(Entity.MaxHp, GetArgs(2));
    }
}
