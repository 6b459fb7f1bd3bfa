namespace MORV.EntityExt.Buffers;

/// <summary>Temporary HP and shorter cooldowns.</summary>
[BuffKind(1001)]
public sealed class TianShenShouHuBuff : BuffBase
{
    protected override void OnActive()
    {
        if (!IsServerCtrl)
        {
            SetTemporaryHp(Entity.GetAttrValue(FightAttrId.TemporaryHpValue)
                + FightMath.Share(Entity.Hp, Entity.GetAttrValue(FightAttrId.TemporaryHpPro)));
            foreach (var (skillId, ratio, time) in SkillChanges)
            {
                ChangeAttr(FightAttrId.SkillCDAddx, skillId, -(ratio + Entity.GetAttrValue(FightAttrId.GodSkillCDMinusPro, skillId)));
                ChangeAttr(FightAttrId.SkillCDAdd, skillId, -(time + Entity.GetAttrValue(FightAttrId.GodSkillCDMinusValue, skillId)));
            }
        }
        Raise(static fighter => ref fighter.mStateTianShenShouHu);
    }

    protected override void OnDeActive() => ClearTemporaryHp();
}
