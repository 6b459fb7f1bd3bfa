namespace MORV.EntityExt.Buffers;

/// <summary>Rage, in which cooldowns are shorter, or longer if it harms.</summary>
[BuffKind(BuffTypeEnum.Skill_KuangNu)]
public sealed class KuangNuBuff : BuffBase
{
    protected override void OnActive()
    {
        if (!IsServerCtrl) ChangeCooldowns(IsBenefit ? -1 : 1, FightAttrId.AngrySkillCDMinusPro, FightAttrId.AngrySkillCDMinusValue);
        Raise(static fighter => ref fighter.mStateAngry);
    }
}
