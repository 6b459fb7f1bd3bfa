namespace BT;

/// <summary>Ends the running skill, whatever its `UnBreak`.</summary>
public sealed class ActionBreakSkill : ActionNode
{
    /// <summary>Whether the node also succeeds if no skill was running.</summary>
    public bool sureSuccess = true;

    public void ActionBreakSkillInit(bool sureSuccess) => this.sureSuccess = sureSuccess;

    public override State Excute(AICtrl agent)
    {
        var wasExecuting = agent.Entity.IsSkillExecuting();
        agent.Entity.BreakSkill(int.MaxValue);
        return sureSuccess || wasExecuting ? State.SUCCESS : State.FAIL;
    }
}
