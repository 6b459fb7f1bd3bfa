/*
 * Fills in the `Rise` step of `SelfRebirthBuff`: the HP given back is worked out from the maximum
 * HP and both arguments.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Revives its bearer.</summary>
[BuffKind(BuffTypeEnum.Pet_A_ChongSheng)]
public sealed class ChongShengBuff : SelfRebirthBuff
{
    protected override int LeastArgs => 2;

    public override int Priority => 500;

    protected override bool Rise() =>
        Revive(Entity, BuffHelper.CommomFinialAdditionValue(this, Entity.MaxHp, GetArgs(0), GetArgs(1), 1), AttackGId);
}
