namespace MORV.EntityExt.Buffers;

/// <summary>Damage to the bearer is held back until the buff ends; then a share of it is dealt at once.</summary>
[BuffKind(BuffTypeEnum.KuangShenShiXue)]
public sealed class KuangShenShiXueBuff : BuffBase
{
    private int _Ratio;

    protected override int LeastArgs => 1;

    protected override void OnActive()
    {
        Entity.TryGetAttrValue(GetArgs(0), SkillId, out _Ratio);
        if (_Ratio > 0)
        {
            Fighter.mBeDamageMode = BeDamageMode.Accumulation;
            return;
        }
        _Ratio = 0;
        SetInterrupt();
    }

    protected override void OnDeActive()
    {
        if (_Ratio == 0) return;
        var collected = Fighter.mBeDamageAccumulation;
        (Fighter.mBeDamageMode, Fighter.mBeDamageAccumulation) = (BeDamageMode.Normal, 0);
        var damage = -FightMath.ExactShare(collected, _Ratio);
        if (damage < 1 || IsServerCtrl || !Entity.IsRegistered || Entity.IsDead) return;
        // Shown as a single hit, whatever the row says of repeated numbers.
        VisionProcesser.PopHpDam(AttackGId, Entity, damage, FIGHT_HUD_TYPE.YAN_CHI_JIE_SUAN);
        BuffHelper.ChangeHp(Entity, -damage);
    }
}
