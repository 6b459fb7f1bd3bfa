namespace MORV.EntityExt.Buffers;

/// <summary>Rage, which shortens cooldowns; a harmful one lengthens them.</summary>
[BuffKind(BuffTypeEnum.Skill_KuangNu)]
public sealed class KuangNuBuff : BuffBase
{
    protected override void OnActive()
    {
        if (!IsServerCtrl)
            ChangeCooldowns(IsBenefit ? -1 : 1, FightAttrId.AngrySkillCDMinusPro, FightAttrId.AngrySkillCDMinusValue);
        Raise(static fighter => ref fighter.mStateAngry);
    }
}
