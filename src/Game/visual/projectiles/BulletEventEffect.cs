/*
 * Holds two effect settings for a projectile and passes them to a JsonFields visitor as nested
 * records. The flight effect is always visited, the end effect only if useEndEffect is set, so the
 * switch must be visited before it.
 */
namespace MORV.EntityExt;

/// <summary>The effects of a projectile: during its flight, and where it ends.</summary>
public sealed class BulletEventEffect : IJsonRecord
{
    public readonly BulletStageEffect runningEffect = new();
    public bool useEndEffect;
    public readonly BulletStageEffect endEffect = new();

    public void VisitFields(JsonFields fields)
    {
        fields.Record("runningEffect", runningEffect);
        fields.Value("useEndEffect", ref useEndEffect);
        if (useEndEffect) fields.Record("endEffect", endEffect);
    }
}

/// <summary>
/// The scale is visited whether or not isScale is set, and starts at one.
/// </summary>
public sealed class BulletStageEffect : IJsonRecord
{
    /// <summary>Below 1 for no effect.</summary>
    public int effectId;
    public float duration;
    public bool isScale;
    public Vector3 localScale = Vector3.One;

    public void VisitFields(JsonFields fields)
    {
        fields.Value("effectId", ref effectId, typeof(Effect));
        fields.Value("duration", ref duration);
        fields.Value("isScale", ref isScale);
        fields.Value("localScale", ref localScale);
    }
}
