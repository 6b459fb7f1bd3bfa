namespace BT;

/// <summary>Takes two skills, but uses only the second one, whenever it can.</summary>
public sealed class ActionTwoAttack : ActionNode
{
    public int skillID2;

    public ActionTwoAttack() => tips = "攻击（两个技能的，有啥放啥，优先放后面的）";

    public void ActionTwoAttackInit(int frame, int skillID1, int skillID2) => this.skillID2 = skillID2;

    public override State Excute(AICtrl agent)
    {
        if (agent.CanAttack(skillID2, false) == SkillResult.None) agent.Attack(skillID2);
        return agent.Entity.IsSkillExecuting() ? State.RUNNING : State.SUCCESS;
    }
}
