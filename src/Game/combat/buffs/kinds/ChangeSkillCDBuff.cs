/*
 * Changes the cooldown of each skill in `SkillChanges` that the bearer has, and records the amount
 * so that the end of the buff undoes exactly that.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Shortens cooldowns by whole seconds; a harmful one lengthens them.</summary>
[BuffKind(BuffTypeEnum.SkillCD)]
public sealed class ChangeSkillCDBuff : LocalBuff
{
    private readonly List<(Skill Skill, float Reduction)> changed = [];

    protected override void OnActive()
    {
        foreach (var (skillId, ratio, fixedTime) in SkillChanges)
        {
            if (Entity.GetSkill(skillId, useMap: false) is not { } skill) continue;
            // The cast drops the fraction: 1.9 seconds become 1, and anything under a second
            // becomes 0.
            var seconds = (int)(FightMath.ExactShare(skill.skillCfg.CDTime, ratio, fixedTime) / Constants.UnitOfTime);
            var reduction = IsBenefit ? seconds : -seconds;
            skill.ChangeCD(reduction);
            changed.Add((skill, reduction));
        }
    }

    protected override void OnDeActive()
    {
        foreach (var (skill, reduction) in changed) skill.ChangeCD(-reduction);
        changed.Clear();
    }
}
