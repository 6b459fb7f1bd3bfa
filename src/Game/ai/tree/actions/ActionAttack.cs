/*
 * Asks in each step whether the skill can be used, starts it once, then moves with it until it
 * ends. `frameCounter` limits waiting and execution together.
 */
namespace BT;

/// <summary>Uses one skill as soon as possible, and waits for its end.</summary>
public sealed class ActionAttack : ActionNode
{
    public int frame;
    public int skillID;

    private bool hasAttack;
    private int frameCounter;

    public ActionAttack() => tips = "攻击";

    public void ActionAttackInit(int frame, int skillID) => (this.frame, this.skillID) = (frame, skillID);

    public override void OnEnter(AICtrl agent) => (hasAttack, frameCounter) = (false, Math.Max(frame, 1));

    public override State Excute(AICtrl agent)
    {
        // With `frame` 3, three steps do their work and the fourth ends the node: success if the
        // skill was started, even if it still runs, else failure.
        if (frameCounter-- <= 0) return hasAttack ? State.SUCCESS : State.FAIL;
        if (hasAttack)
        {
            if (!agent.Entity.IsSkillExecuting()) return State.SUCCESS;
            agent.AttackMove();
            return State.RUNNING;
        }
        switch (agent.CanAttack(skillID, false))
        {
            case SkillResult.None:
                hasAttack = true;
                agent.Attack(skillID);
                return State.RUNNING;
            // These refusals may pass, so the next step asks again; others fail at once.
            case SkillResult.CannotBreak or SkillResult.WaitingCombo:
                return State.RUNNING;
            default:
                return State.FAIL;
        }
    }
}
