/*
 * Picks and starts a skill on entry, then moves with it until it ends; it fails if none was found
 * or the start was refused.
 */
namespace BT;

/// <summary>Uses the skill that a condition node chose, or else any skill that can be used.</summary>
public sealed class ActionCommonAttack : ActionNode
{
    private bool canAttack = true;

    public ActionCommonAttack() => tips = "通用攻击";

    public void ActionCommonAttackInit(int frame) { }

    public override void OnEnter(AICtrl agent)
    {
        var id = 0;
        if (agent.BlackBoard._FirstNonCdSkill is { } chosen && agent.CanUseSkill(chosen.ID))
        {
            id = chosen.ID;
            // A choice serves one attack; one that can't be used now stays for a later run.
            agent.BlackBoard._FirstNonCdSkill = null;
        }
        if (id == 0) id = agent.GetUseSkill();
        canAttack = id != 0 && agent.Attack(id);
    }

    public override State Excute(AICtrl agent)
    {
        if (!canAttack) return State.FAIL;
        agent.AttackMove();
        return agent.Entity.IsSkillExecuting() ? State.RUNNING : State.SUCCESS;
    }
}
