/*
 * Starts the first skill on entry and the second in the step that finds the first ended. Its
 * result depends on the first skill alone: a second that can't be used still gives success.
 */
namespace BT;

/// <summary>Uses two skills, one straight after the other.</summary>
public sealed class ActionAttackHitAttack : ActionNode
{
    private const int Refused = -1;

    public int skillID1;
    public int skillID2;

    /// <summary>How many of the two skills are done.</summary>
    private int attackSeq;

    public ActionAttackHitAttack() => tips = "技能命中立即施放后续技能";

    public void ActionAttackHitAttackInit(int frame, int skillID1, int skillID2) =>
        (this.skillID1, this.skillID2) = (skillID1, skillID2);

    public override void OnEnter(AICtrl agent)
    {
        // OnEnter can't return a result, so a refusal is kept for Excute to report.
        attackSeq = agent.CanUseSkill(skillID1) ? 0 : Refused;
        if (attackSeq == 0) agent.Attack(skillID1);
    }

    public override State Excute(AICtrl agent)
    {
        if (attackSeq == Refused) return State.FAIL;
        if (agent.Entity.IsSkillExecuting())
        {
            agent.AttackMove();
            return State.RUNNING;
        }
        // Reached only when no skill is running: 0 means the first has just ended, 1 that the
        // second has too.
        if (attackSeq > 0 || !agent.CanUseSkill(skillID2)) return State.SUCCESS;
        agent.Attack(skillID2);
        attackSeq = 1;
        return State.RUNNING;
    }
}
