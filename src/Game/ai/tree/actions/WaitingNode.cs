namespace BT;

/// <summary>Does nothing for a number of steps.</summary>
public abstract class WaitingNode : FrameNode
{
    public override State Excute(AICtrl agent) => CountStep() ? State.SUCCESS : State.RUNNING;
}
