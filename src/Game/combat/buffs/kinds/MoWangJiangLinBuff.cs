/*
 * After a hit, the entry of `SkillChanges` for the skill used sets the loss: a fixed value plus a
 * share of the target's maximum MP. Dead targets and results without damage are passed over.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Hits of some skills take MP from their targets.</summary>
[BuffKind(BuffTypeEnum.Skill_Passive_MoWangJiangLin)]
public sealed class MoWangJiangLinBuff : LocalBuff
{
    protected override void OnActive() => Ctrl.HitAfter += OnHitAfter;

    protected override void OnDeActive() => Ctrl.HitAfter -= OnHitAfter;

    private void OnHitAfter(ComputeContext context)
    {
        foreach (var (skillId, ratio, value) in SkillChanges)
        {
            if (skillId != context.SkillBase.ID) continue;
            foreach (var result in Walk.Over(context.DamageResults))
            {
                var target = result.Target;
                if (result.Final > 0 && !target.IsDead)
                    target.ChangeMp(-value - FightMath.ExactShare(target.MaxMp, ratio));
            }
            // Only the first entry for a skill counts.
            return;
        }
    }
}
