/*
 * Activation applies the additions listed in the arguments, while `GetEffectIntensity` only sums
 * their amounts, without regard to `IsBenefit`.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Raises attributes; a harmful one lowers them.</summary>
[BuffKind(BuffTypeEnum.CommonValue)]
public sealed class CommonValueBuff : LocalBuff
{
    public override int GetEffectIntensity()
    {
        var (sum, args) = (0, GetRawArgs());
        // The loop has no step of its own: `ReadAddition` moves `i` on and ends the loop by
        // returning false.
        for (var i = 0; BuffHelper.ReadAddition(Entity, args, ref i, args.Length, out var addition);) sum += addition.Amount;
        return sum;
    }

    protected override void OnActive() => BuffHelper.CommomAddition(this, IsBenefit, GetRawArgs(), 0, GetArgsLength(), 1);
}
