namespace BT;

/// <summary>Walks to a place; without a limit of steps until the owner is there.</summary>
public sealed class ActionToPoint : FrameNode
{
    public Vector3 point;

    public void ActionToPointInit(Vector3 point, int frame) => (this.point, this.frame) = (point, frame);

    public override State Excute(AICtrl agent)
    {
        if (++tick > frame && frame > 0) return State.FAIL;
        if (agent.IsMotion()) return State.RUNNING;
        if (agent.IsReachedToPoint(point)) return State.SUCCESS;
        agent.ReachToPoint(point);
        return State.RUNNING;
    }
}
