namespace BT;

/// <summary>Chooses a skill for other nodes to approach with or to use, and checks whether the target is in its range.</summary>
public sealed class ConInSkillRange : ConditionNode
{
    public ConInSkillRange() => tips = "条件节点:在技能范围内";

    public void ConInSkillRangeInit(bool isTrue) => this.isTrue = isTrue;

    protected override bool IsMet(AICtrl agent)
    {
        var memory = agent.BlackBoard;
        var skill = memory._FirstNonCdSkill = memory.ExpectSkillId != 0
            ? agent.GetSkillConf(memory.ExpectSkillId) : agent.GetNonCdSkill(ignoreRoll: true, ignoreAttack0: true);
        if (skill is null) return false;
        if (agent.FindCurrValidTarget(skill.MaxAtkRange) is not { } target)
        {
            memory._FirstNonCdSkill = null;
            return false;
        }
        var distance = target.position.DistanceOnXZ(agent.Entity.position);
        return distance >= skill.MinAtkRange && distance <= skill.MaxAtkRange;
    }
}
