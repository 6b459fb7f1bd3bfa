/*
 * The amount is a fixed part plus a share of maximum HP, each made of an argument and an attribute
 * of the bearer. A server's buff doesn't set it here, but the event is sent either way.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Gives temporary HP, which damage takes first.</summary>
[BuffKind(BuffTypeEnum.OpenTemporaryHp)]
public sealed class OpenTemporaryHpBuff : BuffBase
{
    protected override int LeastArgs => 2;

    protected override void OnActive()
    {
        if (!IsServerCtrl)
        {
            SetTemporaryHp(GetArgs(1) + Entity.GetAttrValue(FightAttrId.TemporaryHpValue)
                + FightMath.ExactShare(Entity.MaxHp, GetArgs(0) + Entity.GetAttrValue(FightAttrId.TemporaryHpPro)));
        }
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_CHANGE_EXTRA_HP, 1);
    }

    protected override void OnDeActive()
    {
        ClearTemporaryHp();
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_CHANGE_EXTRA_HP, 0);
    }
}
