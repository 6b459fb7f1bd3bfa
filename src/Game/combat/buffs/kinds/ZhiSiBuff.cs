namespace MORV.EntityExt.Buffers;

/// <summary>Some hits kill targets with few HP whose level is close enough to the bearer's.</summary>
[BuffKind(BuffTypeEnum.Pet_A_ZhiSi)]
public sealed class ZhiSiBuff : HitBuff
{
    protected override int LeastArgs => 4;

    protected override void Normal(ComputeContext context)
    {
        foreach (var result in context.DamageResults)
        {
            var target = result.Target;
            var ahead = target.level - Entity.level;
            if (ahead < GetArgs(1) || ahead > GetArgs(2)
                || target.GetHpRate() > GetArgs(3) / Constants.UnitOfPercent || !Succeeds(GetArgs(0))) continue;
            result.Final = target.MaxHp + target.MaxTemporaryHp;
            result.TypeFlags |= FormulaConst.Damage_Flag_ImmKill;
        }
    }
}
