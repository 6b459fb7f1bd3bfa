namespace MORV.EntityExt.Buffers;

/// <summary>The more targets a hit has, the more damage it does, up to a number of targets.</summary>
[BuffKind(BuffTypeEnum.DuoDuoYiShan)]
public sealed class DuoDuoYiShan : HitBuff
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
