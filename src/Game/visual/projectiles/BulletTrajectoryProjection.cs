namespace MORV.EntityExt;

/// <summary>Flies in an arc over a raised centre to the ground: slower and slower upwards, faster and faster downwards.</summary>
internal sealed class BulletTrajectoryProjection : BulletTrajectoryBase
{
    private const float DeepestGround = 1000;

    /// <summary>The size of the body that looks for the ground, and the height of its middle above its place.</summary>
    private const float Radius = 0.2f, MiddleHeight = 0.5f;

    private static readonly MotionProxy Probe = new("BulletProxy");

    private readonly Vector3 start, middle, end;
    private float time;

    public BulletTrajectoryProjection(Bullet bullet, BulletEventTrajectoryProjection record) : base(bullet, record)
    {
        start = bullet.position;
        end = FindEnd(record);
        middle = ((start + end) / 2) with { Y = start.Y + record.height };
    }

    protected override void OnTrack(float deltaTime)
    {
        time += deltaTime;
        var half = TravelTime * 0.5f;
        if (time < half) MoveAlong(start, middle, time / half, 0.5f);
        else MoveAlong(middle, end, half > 0 ? Math.Min(time / half - 1, 1) : 1, 2);
    }

    private Vector3 FindEnd(BulletEventTrajectoryProjection record)
    {
        if (record.targetType == (SKILL_POS_TYPE)1
            && Bullet.CasterSkill?.ctrl.Target.GetPoint(record.targetType) is { } aim) return aim;
        Probe.SetParam(new Vector3(0, MiddleHeight, 0), Radius, 0.25f);
        Probe.ProbeGround(start, start + Bullet.forward * record.distance, DeepestGround, out var ground);
        return ground + new Vector3(0, MiddleHeight - Radius, 0);
    }

    private void MoveAlong(Vector3 from, Vector3 to, float share, float power) =>
        Bullet.MoveLocation(Vector3.Lerp(from, to, share) with { Y = float.Lerp(from.Y, to.Y, MathF.Pow(share, power)) });
}
