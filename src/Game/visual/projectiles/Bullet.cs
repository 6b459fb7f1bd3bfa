namespace MORV.EntityExt;

/// <summary>
/// One projectile: it flies its way, hits the targets that it meets, and ends by time, at a wall, at the end of its way or after
/// enough hits.
/// To refer to one, keep its <see cref="gid"/>, which is never used again.
/// </summary>
public sealed partial class Bullet : IRunning
{
    private readonly SceneObject body = new("Bullet", BulletManager.Instance.Root);
    private BulletStartData _StartData;
    private Pace pace;
    private BulletTrajectoryBase? _EffectTrajectory;
    private BulletCollideBase? _EffectCollide;
    private long _RunningEffectGid;

    /// <summary>The caster's camp when the projectile was fired.</summary>
    private int camp;

    /// <summary>What its end does may end it once more.</summary>
    private bool isFinishing;

    public Bullet() => GameLayer.SetLayer(body, GameLayer.Bullet);

    public long gid { get; private set; }

    long IRunning.gid
    {
        get => gid;
        set => gid = value;
    }

    public bool IsRunning { get; private set; }

    public bool IsFinished => !IsRunning;

    internal SceneObject Body => body;

    internal BulletInfo BulletInfo => _StartData.info;

    internal Skill? CasterSkill => _StartData.skill;

    internal Vector3 position => body.Position;

    internal Vector3 forward => body.Forward;

    /// <summary>Seconds that it has flown; a jump counts anew.</summary>
    internal float Elapsed { get; private set; }

    /// <summary>A wall ends it, if its description says so.</summary>
    internal bool TouchedWall { private get; set; }

    /// <summary>Null once the caster has left the scene, also when its object serves another entity now.</summary>
    internal EntityBase? Caster => EntityManager.Instance.GetUpdateEntity(_StartData.casterGId);

    internal long TargetGid { get; private set; }

    /// <summary>Null once it is dead or gone.</summary>
    internal EntityBase? Target => EntityManager.Instance.GetUpdateEntity(TargetGid) is { IsDead: false } target ? target : null;

    /// <summary>Whether it was made by the jump of another one.</summary>
    private bool IsBounce => _StartData.bounceCounter > 0;

    public void OnStart(BulletStartData startData)
    {
        (_StartData, pace, camp, TargetGid) = (startData, new Pace(startData.timeSpace), startData.caster.camp, startData.target?.gid ?? 0);
        (Elapsed, IsRunning, TouchedWall, isFinishing) = (0, true, false, false);
        Place();
        _EffectTrajectory = BulletTrajectoryBase.Create(this, BulletInfo.effectEventTrajectory);
        StartLooks();
        BulletManager.Instance.Add(this);
        _EffectCollide = BulletCollideBase.Create(this, BulletInfo.effectEventCollide);
    }

    void IRunning.OnUpdate(float deltaTime)
    {
        var (seconds, jumps) = (pace.TimeOf(deltaTime), _StartData.bounceCounter);
        _EffectCollide?.OnUpdate(seconds);
        if (IsRunning) _EffectTrajectory?.OnUpdate(seconds);
        // A jump's own time begins with its own first step.
        if (!IsRunning || _StartData.bounceCounter != jumps) return;
        if (TouchedWall && BulletInfo is { blockWall: true, throughWall: false })
        {
            OnFinish();
        }
        else if (Elapsed <= BulletInfo.lifetime)
        {
            Elapsed += seconds;
            if (Elapsed >= BulletInfo.lifetime) OnFinish();
        }
    }

    /// <summary>Ends it now, with all that comes of its end. It may fly on to the next one.</summary>
    public void OnFinish()
    {
        if (!IsRunning) return;
        if (isFinishing)
        {
            // The last hit may have killed the caster, and ended this projectile with it.
            Dispose();
            return;
        }
        isFinishing = true;
        var fliesOn = FinishByType();
        isFinishing = false;
        if (!IsRunning) return;
        if (!fliesOn)
        {
            Dispose();
            return;
        }
        Elapsed = 0;
        _EffectTrajectory?.Restart();
    }

    void IRunning.OnDispose() => Dispose();

    /// <summary>Calls it back: in its own time, in what is left of its life, in this time, or at least this fast.</summary>
    public void Backtrack() => Backtrack(0);

    public void BacktraceBySurplus() => _EffectTrajectory?.Backtrack(BulletInfo.lifetime - Elapsed, 0);

    public void Backtrack(float backTime)
    {
        if (_EffectTrajectory is not { } way) return;
        way.Backtrack(backTime, 0);
        Elapsed = BulletInfo.lifetime - way.BackTime;
    }

    public void BacktraceByMinSpeed(float minSpeed) => _EffectTrajectory?.Backtrack(0, minSpeed);

    /// <summary>As far as the way is free.</summary>
    internal void MoveStep(Vector3 step)
    {
        if (BulletInfo.throughWall)
        {
            body.Position += step;
            return;
        }
        body.Position = BulletManager.Instance.Move(position, step, out var touchesWall);
        TouchedWall |= touchesWall;
    }

    /// <summary>Towards a place, which it looks at.</summary>
    internal void MoveLocation(Vector3 place)
    {
        var step = place - position;
        body.LookAlong(step.NormalizeOnXZ());
        MoveStep(step);
    }

    internal void MoveAtOnce(Vector3 place) => body.Position = place;

    private void Place()
    {
        var info = BulletInfo;
        if (_StartData.location is { } location)
        {
            (body.Position, body.Forward) = (location.position, location.forward);
        }
        else
        {
            var angle = info.angle + _StartData.initialAngle + (info.randomAngle ? RandGen.Rand(info.minRandomAngle, info.maxRandomAngle) : 0);
            body.Forward = Vector3.Transform(_StartData.caster.forward, Space.FromAngles(0, angle, 0));
            body.Position = _StartData.caster.position + Vector3.Transform(info.relaPoint, Space.LookRotation(body.Forward));
        }
        body.Rotation *= Space.FromAngles(0, 0, _StartData.rollAngle);
    }

    private void Dispose()
    {
        if (!IsRunning) return;
        IsRunning = false;
        EndLooks();
        _EffectCollide?.OnDispose();
        (_EffectCollide, _EffectTrajectory, pace) = (null, null, default);
        _DamageTimer.Clear();
        _TargetHistory.Clear();
        _BounceCounts.Clear();
    }
}

/// <summary>The caster, the projectile and its target, and a place to fire from if it isn't the caster's.</summary>
public record struct BulletStartData
{
    public long casterGId;
    public int skillId;
    public int skillLv;
    public EntityBase caster;
    public Skill? skill;
    public BulletInfo info;

    /// <summary>How many jumps lie behind it.</summary>
    public int bounceCounter;

    /// <summary>Degrees, around the vertical and around its way.</summary>
    public int initialAngle;
    public int rollAngle;
    public EntityBase? target;
    public BulletLocation? location;
    public ITimeSpace? timeSpace;
}

public readonly record struct BulletLocation(Vector3 position, Vector3 forward);
