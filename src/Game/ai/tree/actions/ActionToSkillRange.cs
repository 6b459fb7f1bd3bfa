namespace BT;

/// <summary>Approaches its target to the range of the skill that a condition node chose.</summary>
public sealed class ActionToSkillRange : FrameNode
{
    public ActionToSkillRange() => tips = "移动到技能范围";

    public void ActionToSkillRangeInit(int frame) => this.frame = frame;

    public override State Excute(AICtrl agent)
    {
        if (CountStep() || agent.BlackBoard._FirstNonCdSkill is not { } skill) return State.FAIL;
        if (!agent.Entity.CanPath(false) && agent.GetUseSkill() > 0) return State.FAIL;
        var target = agent.FindCurrValidTarget(AICtrl.SeekEverywhere);
        return agent.MoveToTargetNearby(target, skill.MinAtkRange, skill.MaxAtkRange, true) ? State.RUNNING : State.SUCCESS;
    }
}
