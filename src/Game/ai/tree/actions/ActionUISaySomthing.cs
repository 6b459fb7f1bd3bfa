namespace BT;

/// <summary>Shows a text in the fight's panel, beside the heads of the hero and friends.</summary>
public sealed class ActionUISaySomthing : ActionNode
{
    public string content = "What's up!";
    public float duration = 3;

    public void ActionUISaySomthingInit(string content, float duration) => (this.content, this.duration) = (content, duration);

    public override State Excute(AICtrl agent)
    {
        FightStatusForPVE.Instance.SetWord(agent.Entity.gid, content, duration);
        return State.SUCCESS;
    }
}
