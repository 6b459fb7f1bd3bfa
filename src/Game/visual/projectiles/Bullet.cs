namespace MORV.EntityExt;

/// <summary>
/// A projectile: it flies, hits the targets that it touches, and ends after its time, at a wall, at the end of its path or after
/// enough hits. To refer to a projectile, store its <see cref="gid"/>, which is never used again.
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

    /// <summary>True while the end is being handled, since that may end the projectile once more.</summary>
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

    /// <summary>The seconds of flight; a jump starts them over.</summary>
    internal float Elapsed { get; private set; }

    /// <summary>Whether the projectile touched a wall, which ends it if its `BulletInfo` says so.</summary>
    internal bool TouchedWall { private get; set; }

    /// <summary>Null once the caster has left the scene, even if its object now serves another entity.</summary>
    internal EntityBase? Caster => EntityManager.Instance.GetUpdateEntity(_StartData.casterGId);

    internal long TargetGid { get; private set; }

    /// <summary>Null if the target is dead or has left the scene.</summary>
    internal EntityBase? Target => EntityManager.Instance.GetUpdateEntity(TargetGid) is { IsDead: false } target ? target : null;

    /// <summary>Whether the jump of another projectile created this one.</summary>
    private bool IsBounce => _StartData.bounceCounter > 0;

    public void OnStart(BulletStartData startData)
    {
        (_StartData, pace) = (startData, new Pace(startData.timeSpace));
        (camp, TargetGid) = (startData.caster.camp, startData.target?.gid ?? 0);
        (Elapsed, IsRunning, TouchedWall, isFinishing) = (0, true, false, false);
        Place();
        _EffectTrajectory = BulletTrajectoryBase.Create(this, BulletInfo.effectEventTrajectory);
        StartRunningEffect();
        BulletManager.Instance.Add(this);
        _EffectCollide = BulletCollideBase.Create(this, BulletInfo.effectEventCollide);
    }

    void IRunning.OnUpdate(float deltaTime)
    {
        var (seconds, jumps) = (pace.TimeOf(deltaTime), _StartData.bounceCounter);
        _EffectCollide?.OnUpdate(seconds);
        if (IsRunning) _EffectTrajectory?.OnUpdate(seconds);
        // After a jump, time counts from the next step on.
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

    /// <summary>
    /// Ends the flight now, with everything that follows. The projectile may jump to another target and fly on.
    /// </summary>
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

    /// <summary>
    /// Four ways to call the projectile back: within its own return time, its remaining life, a given
    /// time, or at a minimum speed.
    /// </summary>
    public void Backtrack() => Backtrack(0);

    public void BacktraceBySurplus() => _EffectTrajectory?.Backtrack(BulletInfo.lifetime - Elapsed, 0);

    public void Backtrack(float backTime)
    {
        if (_EffectTrajectory is not { } way) return;
        way.Backtrack(backTime, 0);
        Elapsed = BulletInfo.lifetime - way.BackTime;
    }

    public void BacktraceByMinSpeed(float minSpeed) => _EffectTrajectory?.Backtrack(0, minSpeed);

    /// <summary>Moves by a step, as far as the way is free.</summary>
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

    /// <summary>Turns towards a place and moves there.</summary>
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
            var angle = info.angle + _StartData.initialAngle;
            if (info.randomAngle) angle += RandGen.Rand(info.minRandomAngle, info.maxRandomAngle);
            body.Forward = Vector3.Transform(_StartData.caster.forward, Space.FromAngles(0, angle, 0));
            body.Position = _StartData.caster.position + Vector3.Transform(info.relaPoint, Space.LookRotation(body.Forward));
        }
        body.Rotation *= Space.FromAngles(0, 0, _StartData.rollAngle);
    }

    private void Dispose()
    {
        if (!IsRunning) return;
        IsRunning = false;
        StartEndEffect();
        _EffectCollide?.OnDispose();
        (_EffectCollide, _EffectTrajectory, pace) = (null, null, default);
        _DamageTimer.Clear();
        _TargetHistory.Clear();
        _BounceCounts.Clear();
    }
}

/// <summary>Caster, projectile and target, and a place to fire from if that isn't the caster's.</summary>
public record struct BulletStartData
{
    public long casterGId;
    public int skillId;
    public int skillLv;
    public EntityBase caster;
    public Skill? skill;
    public BulletInfo info;

    /// <summary>The number of jumps so far.</summary>
    public int bounceCounter;

    /// <summary>In degrees: around the vertical axis, and around the direction of flight.</summary>
    public int initialAngle;
    public int rollAngle;
    public EntityBase? target;
    public BulletLocation? location;
    public ITimeSpace? timeSpace;
}

public readonly record struct BulletLocation(Vector3 position, Vector3 forward);
