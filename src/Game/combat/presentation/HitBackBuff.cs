namespace MORV.EntityExt.Buffers;

/// <summary>
/// Throws its bearer in an arc, or slides it over the ground. After a hard landing the bearer bounces once. The first three
/// arguments say where to, then follow height type, height, time and stiff time; in a server's buff the first three are 0.
/// </summary>
[BuffKind(BuffTypeEnum.HitBack)]
public sealed class HitBackBuff : BuffBase
{
    private const float DEFAULT_GRAVITY = 24;
    private const float TRY_AGAIN_MIN_V = 1;
    private const float TRY_AGAIN_Y_V = 0.3f;
    private const float TRY_AGAIN_XZ_V = 0.3f;
    private const float PROBE_GROUND_HEIGHT = 100;
    private const float DEAD_FLY_TIMEOUT = 5;
    private const float DEAD_FLY_HEIGHT_DELTA = 10;
    private const float LIMIT_HEIGHT_DELTA = 4.5f;

    /// <summary>The flight ends on the ground, even if it began above it.</summary>
    private const int FLY_TYPE_RELATIVE = 0;

    private const float LeastHeight = 0.001f;
    private const float UntilLanding = 1u << 31;

    private int HitStrength;
    private float Height, HeightCurrent, StiffTime;

    /// <summary>
    /// Of the present arc, in seconds: the time since its start, its whole duration, and the time until the bearer falls.
    /// </summary>
    private float Tick, TotalTime, HalfTime;

    /// <summary>The speed at the start of the arc, upwards and along the ground.</summary>
    private float V1;
    private Vector3 V2;
    private Vector3 SPoint, GroundPoint;
    private float TimeoutTick;

    protected override void InitializeByChild(BuffData data, ConfigSerDataSkillBuff config)
    {
        var (strength, target) = data.ExtraArgs is [int given, Vector3 point, ..] ? (given, point) : (0, Entity.position);
        (HitStrength, TimeoutTick) = (strength, 0);
        Height = Argument(4) / Constants.UnitOfDistance;
        TotalTime = Argument(5) / Constants.UnitOfTime;
        StiffTime = Math.Max(0, Argument(6) / Constants.UnitOfTime);
        SPoint = Entity.position;
        var travel = target.SubOnXZ(SPoint);
        FindGround(Argument(3));
        if (Height < 0 || TotalTime < 0) (Height, TotalTime) = (0, 0);
        if (Height > 0 && TotalTime == 0) TotalTime = TimeToFall(Height) + TimeToFall(Math.Max(0, Height + HeightCurrent));
        V1 = MathF.Sqrt(2 * DEFAULT_GRAVITY * Height);
        V2 = TotalTime > 0 ? travel / TotalTime : Vector3.Zero;
        HalfTime = V1 / DEFAULT_GRAVITY;
    }

    protected override void OnActive()
    {
        Ctrl.IsHitBacking = true;
        if (Entity.IsFlying)
        {
            SetInterrupt();
            Animate(HitStrength, StiffTime, EntityAnimatorRiseType.Ground);
            return;
        }
        Tick = 0;
        SetLoopLifetime();
        Ctrl.IncBanRef(1, 1);
        if (Height > 0) Entity.CharactorState = CharactorStateType.Float;
        Animate(HitStrength, UntilLanding, Height > LeastHeight ? EntityAnimatorRiseType.Rise
            : HeightCurrent > LeastHeight ? EntityAnimatorRiseType.Drop : EntityAnimatorRiseType.Ground);
        HitBackFeatureHelper.SetLayer(Entity);
    }

    protected override void OnUpdate(float deltaTime)
    {
        if (Entity.IsFlying) return;
        if (!Entity.sceneObject.ActiveInScene)
        {
            // A flight goes on after a story, which hides all entities. But a pet that was sent away will appear elsewhere.
            if (!Entity.sceneObject.Active) End();
            return;
        }
        var dt = Entity.GetTimeSpace()?.DeltaTime ?? deltaTime;
        Tick += dt;
        if (Entity.IsDead && IsLostCorpse(dt))
        {
            End();
            return;
        }
        if (V1 > 0 && Entity.position.Y - GroundPoint.Y >= LIMIT_HEIGHT_DELTA) V1 = 0;
        var height = SPoint.Y + V1 * Tick - DEFAULT_GRAVITY / 2 * Tick * Tick;
        // After a wall has stopped the bearer, it doesn't catch up with its flight: it would leap past the end of the wall.
        var step = V2 * dt + new Vector3(0, height - Entity.position.Y, 0);
        // A bearer that can't be moved would never land.
        if (float.IsNaN(step.X + step.Y + step.Z) || !Entity.MoveStep(step, out var sides))
        {
            End();
            return;
        }
        // A slope may touch the bearer while it still rises.
        var isFlying = (sides & CollisionSides.Below) == 0 || (V1 > 0 && Tick < HalfTime);
        if (isFlying || (V1 <= 0 && Tick < TotalTime))
            Entity.SetAnimatorRiseType((int)(Tick >= HalfTime ? EntityAnimatorRiseType.Drop : EntityAnimatorRiseType.Rise));
        else Land();
    }

    protected override void OnDeActive()
    {
        Ctrl.IsHitBacking = false;
        if (Entity.IsFlying) return;
        Ctrl.IncBanRef(-1, -1);
        HitBackFeatureHelper.ResetLayer(Entity);
    }

    private static float TimeToFall(float height) => MathF.Sqrt(2 * height / DEFAULT_GRAVITY);

    private int Argument(int place) => GetArgs(place, 0);

    /// <summary>A bearer below the ground is lifted onto it.</summary>
    private void FindGround(int heightType)
    {
        var proxy = MotionProxy.Default;
        proxy.SetParam(new Vector3(0, Entity.boxHeight / 2, 0), 0, Entity.boxHeight);
        GroundPoint = proxy.ProbePoint(SPoint, -Vector3.UnitY, PROBE_GROUND_HEIGHT, out var ground) ? ground : SPoint;
        HeightCurrent = heightType == FLY_TYPE_RELATIVE ? SPoint.Y - GroundPoint.Y : 0;
        if (HeightCurrent >= 0) return;
        HeightCurrent = 0;
        Entity.position = SPoint = GroundPoint;
    }

    private bool IsLostCorpse(float dt) => (TimeoutTick += dt) >= DEAD_FLY_TIMEOUT
        || (EntityManager.Instance.EntityRole is { IsRegistered: true } hero
            && hero.position.Y - Entity.position.Y > DEAD_FLY_HEIGHT_DELTA);

    private void Land()
    {
        if (Height > 0) Entity.CharactorState = CharactorStateType.Down;
        Entity.SetAnimatorRiseType((int)EntityAnimatorRiseType.Ground);
        var impact = MathF.Abs(V1 - DEFAULT_GRAVITY * Math.Min(Tick, TotalTime));
        if (impact < TRY_AGAIN_MIN_V || V1 <= 0)
        {
            End();
            return;
        }
        (SPoint, Tick) = (Entity.position, 0);
        (V1, V2) = (impact * TRY_AGAIN_Y_V, V2 * TRY_AGAIN_XZ_V);
        TotalTime = V1 / DEFAULT_GRAVITY;
        HalfTime = TotalTime * 0.5f;
    }

    private void End()
    {
        SetInterrupt();
        Animate(0, StiffTime, EntityAnimatorRiseType.Ground);
    }

    private void Animate(int strength, float stiffTime, EntityAnimatorRiseType riseType) =>
        Entity.SetAnimatorHit(strength, (int)Entity.CharactorState, stiffTime, (int)riseType);
}
