namespace BT;

/// <summary>Lets its steps pass and does nothing.</summary>
public abstract class WaitingNode : FrameNode
{
    public override State Excute(AICtrl agent) => CountStep() ? State.SUCCESS : State.RUNNING;
}
