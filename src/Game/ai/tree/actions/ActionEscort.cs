/*
 * Reports RUNNING until CountStep ends the wait, then SUCCESS; it moves nobody.
 */
namespace BT;

public sealed class ActionEscort : WaitingNode
{
    public ActionEscort() => tips = "护送";

    public void ActionEscortInit(int frame) => this.frame = frame;
}
