namespace MORV.EntityExt;

/// <summary>
/// Keeps one effect of each kind for every fighter and restarts it while it lasts, so that many quick hits don't pile up effects.
/// </summary>
public sealed class EntityDamageEffectManager : IDamageEffect
{
    /// <summary>By entity object, since objects serve again: a long fight's fallen don't pile up here.</summary>
    private readonly Dictionary<EntityBase, EntityDamageEffect> CacheDict = [];

    public void Hit(EntityBase atk, EntityBase def, in AOEHitEffectData hitData) => GetOrAdd(def).Hit(atk, def, hitData);

    public void BreakArmor(EntityBase? atk, EntityBase def) => GetOrAdd(def).BreakArmor(def);

    public void TaoTai(EntityBase? atk, EntityBase def) => GetOrAdd(def).TaoTai(def);

    public void Dispose()
    {
        foreach (var effects in CacheDict.Values) effects.Dispose();
        CacheDict.Clear();
    }

    private EntityDamageEffect GetOrAdd(EntityBase entity)
    {
        // Restarted effects would look for the entity.
        if (!entity.IsRegistered) return new EntityDamageEffect(entity.gid);
        if (CacheDict.TryGetValue(entity, out var effects) && effects.Gid == entity.gid) return effects;
        return CacheDict[entity] = new EntityDamageEffect(entity.gid);
    }
}

/// <summary>The effects of one fighter.</summary>
public sealed class EntityDamageEffect(long gid) : IDisposable
{
    private const int FirstBleedAngle = 180;

    private InternalEffect hit, hitBleed, breakArmor, taoTai;

    public long Gid => gid;

    public void Hit(EntityBase atk, EntityBase def, in AOEHitEffectData hitData)
    {
        if (DefaultDamageEffect.HasHit(hitData) && !(hit.Effect?.effectId == hitData.hitEffectId && hit.TryReplay()))
            hit.SetEffect(DefaultDamageEffect.StartHit(def, hitData));
        if (!DefaultDamageEffect.HasBleed(def, hitData)) return;
        if (hitBleed.CanReplay)
        {
            hitBleed.Effect!.RelativeAngle = DefaultDamageEffect.BleedAngle(atk, def);
            hitBleed.Replay();
        }
        else
        {
            hitBleed.SetEffect(DefaultDamageEffect.StartBleed(def, FirstBleedAngle));
        }
    }

    public void BreakArmor(EntityBase def)
    {
        if (!breakArmor.TryReplay()) breakArmor.SetEffect(DefaultDamageEffect.StartBreakArmor(def));
    }

    public void TaoTai(EntityBase def)
    {
        if (!taoTai.TryReplay()) taoTai.SetEffect(DefaultDamageEffect.StartTaoTai(def));
    }

    public void Dispose()
    {
        hit.SetEffect(null);
        hitBleed.SetEffect(null);
        breakArmor.SetEffect(null);
        taoTai.SetEffect(null);
    }

    /// <summary>
    /// Effect objects are reused under new gids: the effect belongs to this fighter only while its gid is the stored one.
    /// </summary>
    private struct InternalEffect
    {
        private long EffectGId;

        public Effect? Effect { get; private set; }

        public readonly bool IsValid => Effect is not null && Effect.gid == EffectGId;

        public readonly bool CanReplay => IsValid && !Effect!.isFinish;

        public readonly bool TryReplay()
        {
            if (!CanReplay) return false;
            Replay();
            return true;
        }

        public readonly void Replay()
        {
            Effect!.Replay();
            if (!Effect.IsFollow) Effect.Relocation();
        }

        public void SetEffect(Effect? effect)
        {
            if (IsValid) Effect!.isFinish = true;
            (Effect, EffectGId) = (effect, effect?.gid ?? 0);
        }
    }
}
