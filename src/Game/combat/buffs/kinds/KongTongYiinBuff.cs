namespace MORV.EntityExt.Buffers.Talisman;

/// <summary>Gives or takes HP, MP or armor each time it is triggered: a share of the bearer's maximum.</summary>
[BuffKind(BuffTypeEnum.Talisman_KongTongYin)]
public sealed class KongTongYiinBuff : ShiJiChuFaBaseBuff
{
    protected override int LeastArgs => 6;

    protected override void OnInitialzeArgs() => (Type, Count, Owner) = ((TriggerType)GetArgs(0), 1, (OwnerType)GetArgs(1));

    protected override void Execute(ComputeContext? context, EntityBase owner)
    {
        if (!BuffHelper.CheckOdds(this, owner, GetArgs(2))) return;
        if (!BuffHelper.GetMasterCompositeMaxValue(Entity, GetArgs(3), out var maximum))
        {
            GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "[法宝_崆峒印({0})]", Conf.ID);
            SetInterrupt();
            return;
        }
        var (ratio, amount) = (GetArgs(4), GetArgs(5));
        BuffHelper.CommomFinialAddition(this, ref ratio, ref amount, 1);
        // 50 less 0.5 gives 49 here. `CommomFinialAdditionValue` cuts the share before it is added, which would give 50.
        var value = FightMath.ExactShare(maximum, ratio, amount);
        if (value != 0) BuffHelper.IncMasterCompositeCurValue(owner, GetArgs(3), IsBenefit ? value : -value);
    }
}
