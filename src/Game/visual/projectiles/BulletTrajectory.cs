namespace MORV.EntityExt;

/// <summary>Moves a projectile: it may wait, flies, may wait again, and may return to its caster.</summary>
internal abstract class BulletTrajectoryBase(Bullet bullet, BulletEventTrajectoryBase record)
{
    private float delay = record.delay;
    private float travelLeft = record.trackTime;
    private bool returns = record.backtrack;

    /// <summary>The second wait is so long that the return ends together with the projectile's life.</summary>
    private float restLeft = bullet.BulletInfo.lifetime - record.delay - record.trackTime - record.backTime;
    private float returnLeft = record.backtrack ? record.backTime : 0;
    private Vector3? returnStart;
    private float minSpeed;

    /// <summary>The seconds that the whole return takes.</summary>
    public float BackTime { get; private set; } = record.backtrack ? record.backTime : 0;

    protected Bullet Bullet => bullet;

    protected float TravelTime => record.trackTime;

    public static BulletTrajectoryBase Create(Bullet bullet, BulletEventTrajectoryBase record) => record switch
    {
        BulletEventTrajectoryProjection arc => new BulletTrajectoryProjection(bullet, arc),
        BulletEventTrajectoryTrace curve => new BulletTrajectoryTrace(bullet, curve),
        _ => new BulletTrajectoryLine(bullet, (BulletEventTrajectoryLine)record),
    };

    /// <summary>Starts over from the present position, towards another target.</summary>
    public virtual void Restart() { }

    public virtual void OnUpdate(float deltaTime)
    {
        if (delay > 0 && (delay -= deltaTime) > 0) return;
        if (travelLeft >= 0)
        {
            OnTrack(Math.Min(deltaTime, travelLeft));
            travelLeft -= deltaTime;
        }
        else if (returns && restLeft >= 0)
        {
            restLeft -= deltaTime;
        }
        else if (returns)
        {
            Return(deltaTime);
        }
    }

    /// <summary>Returns to the caster at once. With a time of 0 the present return time is kept.</summary>
    public void Backtrack(float backTime, float leastSpeed)
    {
        (returns, returnStart, delay, travelLeft, restLeft, minSpeed) = (true, null, -1, -1, -1, leastSpeed);
        if (backTime > 0) BackTime = backTime;
        returnLeft = BackTime;
    }

    protected abstract void OnTrack(float deltaTime);

    private void Return(float deltaTime)
    {
        if (Bullet.Caster is not { } caster || BackTime <= 0)
        {
            Bullet.OnFinish();
            return;
        }
        returnStart ??= Bullet.position;
        var seconds = Math.Min(deltaTime, returnLeft);
        returnLeft -= deltaTime;
        var step = (caster.position - returnStart.Value) * (seconds / BackTime);
        var length = Math.Max(step.Length(), minSpeed * seconds);
        var distance = Vector3.Distance(caster.position, Bullet.position);
        Bullet.MoveLocation(Bullet.position + step.Normalized() * Math.Min(distance, length));
        if (length >= distance || returnLeft <= 0) Bullet.OnFinish();
    }
}

/// <summary>Flies straight ahead.</summary>
internal sealed class BulletTrajectoryLine : BulletTrajectoryBase
{
    private readonly float speed;

    public BulletTrajectoryLine(Bullet bullet, BulletEventTrajectoryLine record) : base(bullet, record)
    {
        if (record.trackTime > 0) speed = record.distance / record.trackTime;
        else bullet.MoveAtOnce(bullet.position + bullet.forward * record.distance);
    }

    protected override void OnTrack(float deltaTime) => Bullet.MoveStep(Bullet.forward * (speed * deltaTime));
}
