namespace MORV.EntityExt.Buffers;

/// <summary>The more a blow meets at once, the harder it strikes, up to a number.</summary>
[BuffKind(BuffTypeEnum.DuoDuoYiShan)]
public sealed class DuoDuoYiShan : BlowBuff
{
    protected override int LeastArgs => 5;

    protected override bool ComesLast => true;

    protected override void Normal(ComputeContext context)
    {
        var results = context.DamageResults;
        if (results.Count == 0 || results.Count < GetArgs(0)) return;
        var met = Math.Min(results.Count, GetArgs(1));
        var factor = Fraction(4) + Fraction(2) * met * met + 1 - Fraction(3) * met;
        foreach (var result in results) result.Final = FightMath.Cut(factor * result.Final);
    }

    private float Fraction(int argument) => GetArgs(argument) / Constants.UnitOfPercent;
}
