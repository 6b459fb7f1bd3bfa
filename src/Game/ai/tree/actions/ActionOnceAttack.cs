/*
 * Approaches an enemy until the skill can be used, uses it once, then stays RUNNING until the
 * skill has ended. The hasAttack flag divides these two phases. SUCCESS comes both from a finished
 * skill and from running out of steps before the attack.
 */
namespace BT;

/// <summary>Walks to an enemy and uses one skill on it once.</summary>
public sealed class ActionOnceAttack : FrameNode
{
    public int skillID;

    private bool hasAttack;

    public ActionOnceAttack() => tips = "一次攻击";

    public void ActionOnceAttackInit(int frame, int skillID) => (this.frame, this.skillID) = (frame, skillID);

    public override void OnEnter(AICtrl agent)
    {
        base.OnEnter(agent);
        // Cleared on entry, so that each new run of the node can attack again.
        hasAttack = false;
    }

    public override State Excute(AICtrl agent)
    {
        var self = agent.Entity;
        // Once the skill is used, neither the step limit nor a missing enemy can end the node
        // early.
        if (hasAttack)
        {
            if (!self.IsSkillExecuting()) return State.SUCCESS;
            agent.AttackMove();
            return State.RUNNING;
        }
        // Counts only the steps before the attack: from tick 0 with frame 2, the third call
        // succeeds.
        if (tick++ >= frame) return State.SUCCESS;
        if (!EntityManager.Instance.GetNearestEntity(out _, self.position, self.gid, self.camp,
            AICtrl.SeekEverywhere, EntityCampMask.Enemy, -1)) return State.FAIL;
        if (agent.CanUseSkill(skillID))
        {
            GameLogManager.Instance.Log(GameLogDefine.Default, "干起来啦干起来啦");
            agent.Attack(skillID);
            hasAttack = true;
        }
        else
        {
            agent.FindEnemyRealTime();
        }
        return State.RUNNING;
    }
}
