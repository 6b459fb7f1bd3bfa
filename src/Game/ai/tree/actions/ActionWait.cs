/*
 * Sets a deadline in agent time on entry and runs until the clock has passed it, however many
 * steps that takes.
 */
namespace BT;

/// <summary>Waits for some seconds.</summary>
public sealed class ActionWait : ActionNode
{
    public float wait;

    private float expire;

    public ActionWait() => tips = "等待指定时间";

    public void ActionWaitInit(float wait) => this.wait = wait;

    public override void OnEnter(AICtrl agent) => expire = agent.Time + wait;

    public override State Excute(AICtrl agent) => agent.Time > expire ? State.SUCCESS : State.RUNNING;
}
