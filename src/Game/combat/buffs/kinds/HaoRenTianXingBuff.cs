namespace MORV.EntityExt.Buffers;

/// <summary>Some hits draw more aggro, or less. The argument is a whole multiple of the aggro, not ten-thousandths.</summary>
[BuffKind(BuffTypeEnum.Pet_A_HaoRenTianXing, BuffTypeEnum.Pet_A_QuanMinGongDi)]
public sealed class HaoRenTianXingBuff : HitBuff
{
    protected override int LeastArgs => 3;

    /// <summary>One kind lowers aggro if it is a helpful buff, the other if it is a harmful one.</summary>
    private int Sign => (State == (int)BuffTypeEnum.Pet_A_HaoRenTianXing ? IsBenefit : IsUnBenefit) ? -1 : 1;

    protected override void After(ComputeContext context)
    {
        foreach (var result in context.DamageResults)
        {
            if (result.Final > 0 && Succeeds(GetArgs(0)))
            {
                var aggro = Sign * GetArgs(2) + FightMath.Cut((float)result.Aggro * Sign * GetArgs(1)) + result.Aggro;
                result.Aggro = Math.Max(0, aggro);
            }
        }
    }
}
