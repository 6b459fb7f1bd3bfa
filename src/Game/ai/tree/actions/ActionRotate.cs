namespace BT;

/// <summary>Turns at once, by an angle relative to the owner's facing or to the direction of its target.</summary>
public sealed class ActionRotate : ActionNode
{
    public DirMode mode;

    /// <summary>In degrees.</summary>
    public float relativeAngle;

    public enum DirMode
    {
        Self,
        Target,
    }

    public void ActionRotateInit(DirMode mode, float relativeAngle) => (this.mode, this.relativeAngle) = (mode, relativeAngle);

    public override State Excute(AICtrl agent)
    {
        var direction = agent.Entity.forward;
        if (mode == DirMode.Target)
        {
            if (agent.GetCurrValidTarget() is not { } target) return State.FAIL;
            direction = agent.Entity.position.DirOnXZ(target.position, direction);
        }
        agent.Entity.RotateByDirection(Vector3.Transform(direction, Space.FromAngles(0, relativeAngle, 0)), 0);
        return State.SUCCESS;
    }
}
