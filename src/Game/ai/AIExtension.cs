namespace MORV.EntityExt;

/// <summary>Movement helpers for the nodes of behaviour trees.</summary>
public static class AIExtension
{
    private const float SquaredReach = 2.5f;

    public static bool IsMotion(this AICtrl? agent) => agent is { Entity: { isMoving: true } or { isPathing: true } };

    /// <summary>Starts to walk to a point; false if the entity can't.</summary>
    public static bool ReachToPoint(this AICtrl agent, Vector3 point)
    {
        ArgumentNullException.ThrowIfNull(agent);
        return agent.Entity.PathTo(point, null, false);
    }

    public static bool IsReachedToPoint(this AICtrl agent, Vector3 point)
    {
        ArgumentNullException.ThrowIfNull(agent);
        return agent.Entity.position.DistanceOnXZSquare(point) <= SquaredReach;
    }
}
