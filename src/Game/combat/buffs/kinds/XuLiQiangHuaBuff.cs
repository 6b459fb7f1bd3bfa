/*
 * Raises final damage in proportion to the horizontal distance between bearer and target. Two
 * attributes, read for the skill in use, give the bonus and the distance that earns it once.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>The farther the target, the more damage a hit does.</summary>
[BuffKind(BuffTypeEnum.Skill_Passive_XuLiQiangHua)]
public sealed class XuLiQiangHuaBuff : HitBuff
{
    protected override bool ComesLast => true;

    protected override void Normal(ComputeContext context)
    {
        var skillId = context.Skill.ID;
        var ratio = Entity.GetAttrValue(FightAttrId.SkillPerDistanceDmgAddPro, skillId);
        var distance = Entity.GetAttrValue(FightAttrId.SkillPerDistance, skillId) / Constants.UnitOfDistance;
        if (ratio == 0 || distance <= 0) return;
        // Without a positive argument 0 the bonus has no cap.
        var most = GetArgs(0, 0) is > 0 and var limit ? limit : float.MaxValue;
        foreach (var result in context.DamageResults)
        {
            // With a ratio of 500 per distance of 2, a target 6 away gives 1500.
            var bonus = Math.Min(most, ratio * Entity.position.DistanceOnXZ(result.Target.position) / distance);
            result.Final = FightMath.Cut(result.Final * (bonus / Constants.UnitOfPercent + 1));
        }
    }
}
