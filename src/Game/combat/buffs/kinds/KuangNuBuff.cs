namespace MORV.EntityExt.Buffers;

/// <summary>Rage, in which cooldowns are shorter, or longer if it harms.</summary>
[BuffKind(1003)]
public sealed class KuangNuBuff : BuffBase
{
    protected override void OnActive()
    {
        if (!IsServerCtrl)
        {
            foreach (var (skillId, ratio, time) in SkillChanges)
            {
                var (moreRatio, moreTime) = (Entity.GetAttrValue(FightAttrId.AngrySkillCDMinusPro, skillId),
                    Entity.GetAttrValue(FightAttrId.AngrySkillCDMinusValue, skillId));
                ChangeAttr(FightAttrId.SkillCDAddx, skillId, IsBenefit ? -(ratio + moreRatio) : ratio + moreRatio);
                ChangeAttr(FightAttrId.SkillCDAdd, skillId, IsBenefit ? -(time + moreTime) : time + moreTime);
            }
        }
        Raise(static fighter => ref fighter.mStateAngry);
    }
}
