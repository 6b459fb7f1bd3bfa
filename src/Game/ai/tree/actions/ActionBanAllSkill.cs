namespace BT;

/// <summary>
/// Adds or removes a ban on all of its owner's skills. The ban stays if the fight ends before another node removes it.
/// </summary>
public sealed class ActionBanAllSkill : ActionNode
{
    public bool isBan;

    public void ActionBanAllSkillInit(bool isBan) => this.isBan = isBan;

    public override State Excute(AICtrl agent)
    {
        agent.SetBanAllSkill(isBan ? 1 : -1);
        return State.SUCCESS;
    }
}
