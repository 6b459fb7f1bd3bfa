namespace MORV.EntityExt.Buffers;

/// <summary>Some hits anger more, or less. Its share is a whole multiple.</summary>
[BuffKind(BuffTypeEnum.Pet_A_HaoRenTianXing, BuffTypeEnum.Pet_A_QuanMinGongDi)]
public sealed class HaoRenTianXingBuff : HitBuff
{
    protected override int LeastArgs => 3;

    /// <summary>The one kind soothes if it helps, the other if it harms.</summary>
    private int Sign => State == (int)BuffTypeEnum.Pet_A_HaoRenTianXing ? (IsBenefit ? -1 : 1) : IsUnBenefit ? -1 : 1;

    protected override void After(ComputeContext context)
    {
        foreach (var result in context.DamageResults)
        {
            if (result.Final > 0 && Succeeds(GetArgs(0)))
                result.Aggro = Math.Max(0, Sign * GetArgs(2) + FightMath.Cut((float)result.Aggro * Sign * GetArgs(1)) + result.Aggro);
        }
    }
}
