namespace BT;

/// <summary>Walks in a circle around its target, and changes the direction now and then.</summary>
public sealed class ActionMoveAround : FrameNode
{
    private const float SmallestRadius = 0.1f;
    private const float ShortestTurn = 14;
    private const float LongestTurn = 18;

    public float minRadius;
    public float maxRadius;

    /// <summary>The direction around the target, and the time until which it is kept.</summary>
    private int sign = 1;
    private float signExpire;

    public void ActionMoveAroundInit(int frame, float minRadius, float maxRadius)
    {
        this.frame = frame;
        this.minRadius = Math.Max(SmallestRadius, minRadius);
        this.maxRadius = Math.Max(this.minRadius, maxRadius);
    }

    public override void Renew()
    {
        base.Renew();
        (sign, signExpire) = (1, 0);
    }

    public override State Excute(AICtrl agent)
    {
        if (CountStep()) return State.SUCCESS;
        if (agent.Time > signExpire)
        {
            sign = RandomSource.Range(-1f, 1f) > 0 ? 1 : -1;
            signExpire = agent.Time + RandomSource.Range(ShortestTurn, LongestTurn);
        }
        if (agent.GetCurrValidTarget() is not { } target) return State.FAIL;
        agent.Entity.PathTo(FindNext(agent.Entity, target.position), null, false);
        return State.RUNNING;
    }

    private Vector3 FindNext(EntityBase self, Vector3 middle)
    {
        var round = Vector3.UnitY * sign;
        var tangent = Vector3.Cross(round, self.position.SubOnXZ(middle));
        var next = self.position + tangent;
        var squaredDistance = next.DistanceOnXZSquare(middle);
        if (squaredDistance > maxRadius * maxRadius)
            return self.position + tangent.Normalized() * RandomSource.Range(minRadius, maxRadius);
        if (squaredDistance > minRadius * minRadius) return next;

        // Too near to the target: moves out to the smallest circle, or along the wall that blocks the way.
        var outside = middle + middle.DirOnXZ(next, Vector3.UnitZ) * minRadius;
        if (NavGround.Current is not { } mesh || !mesh.Ray(middle, outside, out var wall)) return outside;
        var along = Vector3.Cross(wall.EdgeNormal, round);
        return wall.Point + along * (Vector3.Dot(along, self.forward) < 0 ? -minRadius : minRadius);
    }
}
