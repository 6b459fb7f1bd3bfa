namespace MORV.EntityExt;

/// <summary>
/// A dropped item: it flies out of a dead monster in an arc, lies on the ground for a while, and then flies to the hero.
/// </summary>
public sealed class EntityDrop : EntityBase
{
    private const float Gravity = 100;
    private const float FightFinishAutoPickupDelay = 0.1f;
    private const float AccumulateTimeDuration = 0.5f;
    private const float _ConfPopTime = 0.3f;
    private const float _ConfPopHeight = 1;
    private const float _ConfPopScale = 0.1f;
    private const float _ConfFlyRange = 2;

    /// <summary>The least time for which a drop is visible before it is picked up.</summary>
    private const float SecondsToLook = 0.2f;
    private const float LastTrailSeconds = 0.2f;

    /// <summary>Colours by quality; other qualities use the first one.</summary>
    private static readonly string[] Colours = ["eee1b4", "009cff", "de00ff", "ff5c36"];

    private ConfigSerDataDropDisplay? _DisplayConf;
    private DropEntry? _DropEntry;
    private Phase phase;
    private Vector3 _Velocity;

    /// <summary>The last position of the entity that picks up the drop.</summary>
    private Vector3 _TargetPos;
    private float _WaitingTick;
    private float _AccumulateTime;
    private float _FightFinishTick;
    private bool _InitedAvatar;
    private long trail, glow;

    private enum Phase
    {
        Falling,
        Waiting,
        Flying,
    }

    private static bool IsFightOn => ScenesManager.Instance.currentScene is SceneFight { IsFightFinish: false };

    private int Quality => _DropEntry?.Quality ?? 0;

    protected override void InitDataByType(EntityData data)
    {
        MoveCtrl!.InitMoveCtrl(EntityMoveMode.CharacterController, Vector3.One, 0);
        _DropEntry = data.dropParams as DropEntry;
        _DisplayConf = ConfigHelper<ConfigSerDataDropDisplay>.Default[data.configId];
        (phase, _WaitingTick, _AccumulateTime, _InitedAvatar) = (Phase.Falling, 0, 0, false);
        _FightFinishTick = FightFinishAutoPickupDelay;
        _TargetPos = data.targetPos ?? position;
        _Velocity = _DropEntry is { } entry ? Launch(entry.StartPoint, entry.EndPoint) : Vector3.Zero;
        trail = Show(_DisplayConf?.Effect, isFollow: true)?.gid ?? 0;
    }

    protected override void OnUpdateByType(float deltaTime)
    {
        if (_DisplayConf is not { } display) return;
        switch (phase)
        {
            // A story hides all entities. A hidden drop stays in the air: by empty steps, it keeps `MoveCtrl` from lowering it.
            case Phase.Falling: Fall(sceneObject.ActiveInScene ? deltaTime : 0); break;
            case Phase.Waiting: Wait(deltaTime, display); break;
            case Phase.Flying when EffectManager.Instance.GetUpdateEffect(trail) is null: Kill(); break;
        }
    }

    protected override void OnModelLoaded(Animator? animator)
    {
        if (!ScenesManager.Instance.HasHud(entityType, camp)) return;
        var colour = Colours[Quality >= 1 && Quality <= Colours.Length ? Quality - 1 : 0];
        ShowName($"<color=#{colour}>{name}</color>");
    }

    protected override void OnDieByType()
    {
        if (IsFightOn) AudioManager.Instance.PlayGetDropSound();
        End(ref trail, LastTrailSeconds);
        Forget();
    }

    protected override void OnDisposeByType() => Forget();

    /// <summary>The initial speed for an arc between two places; the farther apart they are, the higher the arc.</summary>
    private static Vector3 Launch(Vector3 from, Vector3 to)
    {
        var way = to - from;
        var height = Math.Clamp(Math.Max(0.333f * from.DistanceOnXZSquare(to), Math.Abs(way.Y)), 1, 5.5f);
        var time = MathF.Sqrt((height + _ConfPopHeight) * 4 / Gravity);
        return new Vector3(way.X / time, Gravity * time * 0.5f, way.Z / time);
    }

    private static void End(ref long effect, float seconds)
    {
        EffectManager.Instance.GetUpdateEffect(effect)?.SurplusLifetime = seconds;
        effect = 0;
    }

    private void Fall(float deltaTime)
    {
        _Velocity.Y -= deltaTime * Gravity;
        if (!MoveStep(_Velocity * deltaTime, out var sides) || sides.HasFlag(CollisionSides.Below))
        {
            phase = Phase.Waiting;
            End(ref trail, 0);
        }
        if (localScale.X < 1)
            localScale = new Vector3(Math.Min(localScale.X + (1 - _ConfPopScale) / _ConfPopTime * deltaTime, 1));
    }

    private void Wait(float deltaTime, ConfigSerDataDropDisplay display)
    {
        _WaitingTick += deltaTime;
        if (!_InitedAvatar && _WaitingTick >= display.DelayTime) ShowModel(display);
        _AccumulateTime += deltaTime;
        // In a fight the drop looks for its entity only now and then; after the fight it soon flies, however far that is.
        if (!IsFightOn) _FightFinishTick -= _AccumulateTime;
        else if (_AccumulateTime < AccumulateTimeDuration) return;
        _AccumulateTime = 0;
        var target = EntityManager.Instance.GetUpdateEntity(entityData.targetGId);
        if (target is not null) _TargetPos = target.position;
        if (_FightFinishTick <= 0 || IsWanted(target, display)) FlyTo(target);
    }

    /// <summary>
    /// A drop flies to its entity when that is near. After some time it also does so when the entity moves or is gone.
    /// </summary>
    private bool IsWanted(EntityBase? target, ConfigSerDataDropDisplay display)
    {
        if (_WaitingTick >= display.DelayTime + SecondsToLook
            && _TargetPos.DistanceOnXZSquare(position) <= _ConfFlyRange * _ConfFlyRange) return true;
        return target is not { IsDead: false, isMoving: false, isPathing: false }
            && _WaitingTick >= display.DelayTime + display.AutoPickTime;
    }

    private void FlyTo(EntityBase? target)
    {
        phase = Phase.Flying;
        var way = new MonoSuckEffectTrajectory.Params
        {
            Target = target,
            HeightRange = new Vector2(1, 2),
            WidthRatio = 0.5f,
            HeightRatio = 0.8f,
            SpeedAccRatio = 1.05f,
        };
        trail = Show(_DisplayConf?.Effect, isFollow: false, RandomSource.Range(1.8f, 2), way)?.gid ?? 0;
        HudCtrl!.Hide();
        AvatarCtrl!.OnDispose();
        End(ref glow, 0);
    }

    private void ShowModel(ConfigSerDataDropDisplay display)
    {
        _InitedAvatar = true;
        BuildModel(entityData.modelEffect);
        glow = Show(display.ModelEffect, isFollow: false)?.gid ?? 0;
    }

    /// <summary>Starts the effect for the drop's quality, or for the highest quality that has an effect.</summary>
    private Effect? Show(int[]? effects, bool isFollow,
        float playTime = float.MaxValue, MonoSuckEffectTrajectory.Params? way = null)
    {
        if (effects is not { Length: > 0 } || Quality <= 0
            || effects[Math.Min(Quality, effects.Length) - 1] is not (> 0 and var id)) return null;
        var effect = EffectManager.Instance.CreateEffect();
        if (way is not null) effect.AddComp<MonoSuckEffectTrajectory>(way);
        effect.OnStart(new EffectStartData
        {
            effectId = id,
            casterGid = gid,
            playTime = playTime,
            isFollowEffectPoint = isFollow,
        });
        return effect;
    }

    private void Forget()
    {
        End(ref trail, 0);
        End(ref glow, 0);
        (_DisplayConf, _DropEntry) = (null, null);
    }
}
