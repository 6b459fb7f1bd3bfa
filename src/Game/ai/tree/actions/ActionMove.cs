/*
 * Only counts steps until it succeeds; no path or movement is ordered here.
 */
namespace BT;

public sealed class ActionMove : WaitingNode
{
    public ActionMove() => tips = "移动";

    public void ActionMoveInit(int frame) => this.frame = frame;
}
