/*
 * Lets the configured number of steps pass, then succeeds without acting on the agent.
 */
namespace BT;

public sealed class ActionIdle : WaitingNode
{
    public ActionIdle() => tips = "待机";

    public void ActionIdleInit(int frame) => this.frame = frame;
}
