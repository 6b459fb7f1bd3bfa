/// <summary>Sounds of skills, and of attempts to use a skill that isn't available.</summary>
public sealed partial class FightSoundManager
{
    private readonly HeroSound _RoleSkill = new("Skill/Role");
    private readonly HeroSound _OtherSkill = new("Skill/Other");
    private readonly HeroSound _SkillFail = new(null);
    private int _PrevFailSound;

    public void UseSkill(EntityBase caster, SkillEventSound sound)
    {
        var soundId = caster.camp switch
        {
            EntityCampMask.Self => sound.soundId,
            EntityCampMask.Friend => sound.friendSoundId,
            EntityCampMask.Enemy => sound.enemySoundId,
            _ => 0,
        };
        if (IsHero(caster)) _RoleSkill.PlayOneShot(soundId);
        else _OtherSkill.PlayOneShot(soundId, CommonConfigs.NotRoleUseSkillVolume);
    }

    /// <summary>A sound for another reason stops the previous one; the same sound isn't restarted while it plays.</summary>
    public void UseSkillFail(EntityBase caster, SkillResult reason)
    {
        if (!IsHero(caster) || ConfOf(caster)?.UseSkillFail is not { } pairs) return;
        var at = 0;
        while (at + 1 < pairs.Length && pairs[at] != (int)reason) at += 2;
        if (at + 1 >= pairs.Length || pairs[at + 1] is not (> 0 and var soundId)) return;
        if (_SkillFail.Source?.Component is not { } source || (soundId == _PrevFailSound && source.IsPlaying)) return;
        _PrevFailSound = soundId;
        AudioManager.Instance.PlayFightSound(soundId, source, realVolume: true);
    }
}
