/*
 * Turns hits into visual effects on the struck entity. VisionProcesser keeps one IDamageEffect,
 * which DamageEffectFactory creates for the current policy, and calls it for hits, broken armor
 * and the TaoTai effect. DefaultDamageEffect passes those calls to static Start helpers, which
 * fill an EffectStartData through On or With and hand it to Start. The helpers hold no state, so
 * VisionProcesser.SuckEffect builds its own effects with them too.
 */
namespace MORV.EntityExt;

/// <summary>Starts the effects of a hit on its target.</summary>
public interface IDamageEffect : IDisposable
{
    void Hit(EntityBase atk, EntityBase def, in AOEHitEffectData hitData);

    void BreakArmor(EntityBase? atk, EntityBase def);

    void TaoTai(EntityBase? atk, EntityBase def);
}

public static class DamageEffectFactory
{
    /// <summary>
    /// Every call creates a new object, so the caller keeps the result and disposes it when the
    /// policy changes. A policy without a case here throws.
    /// </summary>
    public static IDamageEffect Get(DamageEffectPolicy policy) => policy switch
    {
        DamageEffectPolicy.Default => new DefaultDamageEffect(),
        DamageEffectPolicy.Recycle => new EntityDamageEffectManager(),
        _ => throw new NotImplementedException("policy: " + policy),
    };
}

/// <summary>A new effect for every hit.</summary>
public sealed class DefaultDamageEffect : IDamageEffect
{
    private const int BreakArmorEffect = 30001;
    private const float BreakArmorSeconds = 1.5f;
    /// <summary>
    /// A hitEffectAngle of exactly 360 is no fixed angle: StartHit then picks a random one.
    /// </summary>
    private const int AnyAngle = 360;
    private const int BodyPoint = 2;

    private static readonly Vector3 BeforeTheBody = new(0, 0.65f, 0.28f);

    public void Hit(EntityBase atk, EntityBase def, in AOEHitEffectData hitData)
    {
        // The two checks are independent: a hit can start both effects, one or none.
        if (HasHit(hitData)) StartHit(def, hitData);
        if (HasBleed(def, hitData)) StartBleed(def, BleedAngle(atk, def));
    }

    public void BreakArmor(EntityBase? atk, EntityBase def) => StartBreakArmor(def);

    public void TaoTai(EntityBase? atk, EntityBase def) => StartTaoTai(def);

    public void Dispose() { }

    internal static bool HasHit(in AOEHitEffectData hitData) => hitData is { hasHitEffect: true, hitEffectId: not 0 };

    internal static bool HasBleed(EntityBase def, in AOEHitEffectData hitData) =>
        hitData.hasBreakBleed && def.breakBleedEffectId != 0;

    /// <summary>The direction that the hit came from, seen from the target.</summary>
    internal static int BleedAngle(EntityBase atk, EntityBase def)
    {
        // The vector runs from attacker to target. With the target at the origin facing +Z, an
        // attacker in front at (0, 0, 5) gives a cosine of -1 and so 180 degrees, and one behind
        // gives 0. An attacker at (5, 0, 0) gives a cross product with Y = 5, so the angle is -90.
        var (way, forward) = (def.position - atk.position, def.forward);
        var cosine = Vector3.Dot(way.Normalized(), forward.Normalized());
        // Rounding can push the cosine just past 1 or -1, where Acos returns NaN, so it is clamped
        // first.
        var angle = (int)(MathF.Acos(Math.Clamp(cosine, -1, 1)) * Space.RadiansToDegrees);
        return Vector3.Cross(way, forward).Y > 0 ? -angle : angle;
    }

    internal static Effect StartHit(EntityBase def, in AOEHitEffectData hitData) =>
        Start(On(def, hitData.hitEffectId, hitData.hitEffectPlayTime) with
        {
            selfAngle = hitData.hitEffectAngle == AnyAngle ? RandomSource.Range(0, AnyAngle) : hitData.hitEffectAngle,
            relativePoint = BeforeTheBody,
        });

    internal static Effect StartBleed(EntityBase def, int angle) =>
        Start(On(def, def.breakBleedEffectId, def.breakBleedEffectPlayTime) with { relativeAngle = angle });

    internal static Effect StartBreakArmor(EntityBase def) => Start(With(def, BreakArmorEffect, BreakArmorSeconds));

    internal static Effect StartTaoTai(EntityBase def) =>
        Start(On(def, VisionProcesser.EFFECT_TAOTAI_ID, VisionProcesser.EFFECT_TAOTAI_PLAY_TIME));

    /// <summary>An effect that starts at an entity's body, or where the entity was if the hit has removed it.</summary>
    internal static EffectStartData On(EntityBase entity, int effectId, float playTime) => new()
    {
        effectId = effectId,
        casterGid = entity.gid,
        playTime = playTime,
        effectPoint = BodyPoint,
        isScale = true,
        localScale = entity.localScale,
        // A hit may have removed the entity, and then its gid leads to no place.
        initPoint = entity.IsRegistered ? null : entity.position,
        initDir = entity.IsRegistered ? null : entity.forward,
    };

    /// <summary>An effect that follows the entity, at the entity's speed of time.</summary>
    internal static EffectStartData With(EntityBase entity, int effectId, float playTime) =>
        On(entity, effectId, playTime) with
        {
            isFollowEffectPoint = true,
            timeSpace = entity.IsRegistered ? entity.GetTimeSpace() : null,
        };

    internal static Effect Start(EffectStartData data)
    {
        var effect = EffectManager.Instance.CreateEffect();
        effect.OnStart(data);
        return effect;
    }
}
