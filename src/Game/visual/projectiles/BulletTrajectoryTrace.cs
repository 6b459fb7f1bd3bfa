namespace MORV.EntityExt;

/// <summary>Flies in a curve that ends at the target, even if the target moves. It can't be called back.</summary>
internal sealed class BulletTrajectoryTrace(Bullet bullet, BulletEventTrajectoryTrace record)
    : BulletTrajectoryBase(bullet, record)
{
    private const float BlindDistance = 10;

    private BulgingCurve curve = CurveFrom(bullet.position, record);
    private Vector3 aim = bullet.position + bullet.forward * BlindDistance;
    private float time = -record.delay;
    private float lifetime = bullet.BulletInfo.lifetime - record.delay;

    public override void Restart() =>
        (curve, time, lifetime) = (CurveFrom(Bullet.position, record), 0, Bullet.BulletInfo.lifetime);

    public override void OnUpdate(float deltaTime)
    {
        time += deltaTime;
        if (time <= 0) return;
        // Without the target, the projectile flies on to the target's last position.
        if (Bullet.Target is { } target)
            aim = (target.GetEffectPoint(record.pointId) ?? target.transform)?.Position ?? target.position;
        Bullet.MoveLocation(curve.At(aim, time / lifetime, out var hasArrived));
        if (hasArrived) Bullet.OnFinish();
    }

    protected override void OnTrack(float deltaTime) { }

    private static BulgingCurve CurveFrom(Vector3 start, BulletEventTrajectoryTrace record) =>
        new(start, record.widht, record.height)
        {
            Center = record.center,
            Power = record.power,
            RefRange = record.refRange,
        };
}
