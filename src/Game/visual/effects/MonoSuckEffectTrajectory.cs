/*
 * Bends an effect's way to a target that may move meanwhile. OnStart reads the arguments, stores
 * gids rather than objects, and shapes a random curve from the distance at that moment. OnStep
 * then looks both up again, and places the object at the share time / lifetime of the curve. The
 * effect ends on arrival, or early if the target is missing, dead or gone.
 */
namespace MORV.EntityExt;

/// <summary>Moves an effect into an entity, on a path with a random bend, and ends the effect there.</summary>
public sealed class MonoSuckEffectTrajectory : Component, IEffectCompoment
{
    private const int TargetPoint = 2;
    private const float UsualWidth = 0.6666f;
    private const float UsualHeight = 0.3333f;

    private long effectGid;
    private long targetGid;
    private BulgingCurve curve;
    private float time, lifetime, acceleration;

    /// <param name="args">The target entity, or <see cref="Params"/>.</param>
    public void OnStart(Effect effect, object? args)
    {
        var given = args as Params ?? new Params { Target = args as EntityBase };
        if (given.Target is not { } target)
        {
            effect.isFinish = true;
            return;
        }
        (effectGid, targetGid) = (effect.gid, target.gid);
        (time, lifetime, acceleration) = (0, effect.SurplusLifetime, given.SpeedAccRatio ?? 1);
        var distance = Vector3.Distance(effect.Position, target.position);
        var heights = given.HeightRange ?? new Vector2(0, distance);
        // The bend grows with the distance. At distance 6 and the usual ratios, the width lies
        // between about -4 and 4, and the height between 0 and about 2. The random height is
        // limited before the ratio applies, and the lower limit wins if the two contradict each
        // other.
        curve = new BulgingCurve(effect.Position, (given.WidthRatio ?? UsualWidth) * RandomSource.Range(-distance, distance),
            (given.HeightRatio ?? UsualHeight) * Math.Max(heights.X, Math.Min(RandomSource.Range(0, distance), heights.Y)))
        {
            RefRange = distance,
        };
    }

    protected override void OnStep()
    {
        if (EffectManager.Instance.GetUpdateEffect(effectGid) is not { } effect) return;
        // The factor applies to the whole sum, so it compounds: with steps of 0.02 and a ratio of
        // 1.5, time becomes 0.03, 0.075, 0.1425. A ratio of 1 gives plain time.
        time = (time + Clock.FrameTime) * acceleration;
        if (EntityManager.Instance.GetUpdateEntity(targetGid) is not { IsDead: false } target)
        {
            effect.isFinish = true;
            return;
        }
        // The target's point is read anew in every step, so the curve's end follows a moving
        // target.
        Object.Position = curve.At(target.GetEffectPoint(TargetPoint)!.Position, time / lifetime, out var hasArrived);
        if (!hasArrived) return;
        effect.isFinish = true;
        effectGid = 0;
    }

    /// <summary>Null stands for the usual value.</summary>
    public sealed class Params
    {
        public EntityBase? Target;
        public Vector2? HeightRange;
        public float? WidthRatio;
        public float? HeightRatio;

        /// <summary>Above 1 the effect accelerates.</summary>
        public float? SpeedAccRatio;
    }
}
