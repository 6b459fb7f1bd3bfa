namespace BT;

/// <summary>Ends the skill that runs, whatever it resists.</summary>
public sealed class ActionBreakSkill : ActionNode
{
    /// <summary>It succeeds also when none ran.</summary>
    public bool sureSuccess = true;

    public void ActionBreakSkillInit(bool sureSuccess) => this.sureSuccess = sureSuccess;

    public override State Excute(AICtrl agent)
    {
        var wasExecuting = agent.Entity.IsSkillExecuting();
        agent.Entity.BreakSkill(int.MaxValue);
        return sureSuccess || wasExecuting ? State.SUCCESS : State.FAIL;
    }
}
