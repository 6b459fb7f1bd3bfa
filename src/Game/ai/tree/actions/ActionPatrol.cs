/*
 * Succeeds when its step count is used up; no route is chosen or walked here.
 */
namespace BT;

public sealed class ActionPatrol : WaitingNode
{
    public ActionPatrol() => tips = "巡逻";

    public void ActionPatrolInit(int frame) => this.frame = frame;
}
