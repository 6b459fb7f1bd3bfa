/*
 * Hands the text with its delay and duration to the owner's Say and succeeds in the same step,
 * without waiting for the duration.
 */
namespace BT;

public sealed class ActionSaySomthing : ActionNode
{
    public string content = "What's up!";
    public float delay;
    public float duration = 3;

    public void ActionSaySomthingInit(string content, float delay, float duration) =>
        (this.content, this.delay, this.duration) = (content, delay, duration);

    public override State Excute(AICtrl agent)
    {
        agent.Entity.Say(content, delay, duration);
        return State.SUCCESS;
    }
}
