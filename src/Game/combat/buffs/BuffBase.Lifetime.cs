namespace MORV.EntityExt.Buffers;

/// <summary>How long it lasts and how strong it is, as attacker and bearer have it. Times are seconds.</summary>
public abstract partial class BuffBase
{
    private const float Endless = float.MaxValue;

    private float _lifetime;
    private float _lifeTimer;

    /// <summary>As it was at the start, which later changes refer to.</summary>
    public float BaseLifeTime { get; set; }

    public float LifeTime => _lifetime;

    public float SurplusLifeTime => _lifetime - _lifeTimer;

    public bool IsFinished => _lifetime <= 0 || _lifetime < _lifeTimer;

    /// <summary>Its strength: so many ten-thousandths more, and so much on top.</summary>
    public int FinalAddRatio { get; private set; }

    public int FinalAddValue { get; private set; }

    /// <summary>What kinds multiply their numbers by.</summary>
    protected internal float Strength => 1 + FinalAddRatio / Constants.UnitOfPercent;

    /// <summary>Whether it ends by itself.</summary>
    public bool CanDeplete() => _lifetime < Endless;

    public void ResetLifetime() => _lifeTimer = 0;

    public void ReduceLifetime(float delta) => _lifeTimer += delta;

    public void SetLifetime(float time) => _lifetime = time;

    public void SetLoopLifetime() => _lifetime = Endless;

    /// <summary>It ends at its next step.</summary>
    public void SetInterrupt() => _lifetime = 0;

    /// <summary>Longer or shorter by ten-thousandths of its first time and by milliseconds.</summary>
    public void MakeupDuration(int ratio, int fixedValue)
    {
        if (CanDeplete() && BaseLifeTime is >= 0 and < 1u << 31)
            _lifetime += BaseLifeTime * ratio / Constants.UnitOfPercent + fixedValue / Constants.UnitOfTime;
    }

    private void SetStrength(EntityBase? caster)
    {
        (FinalAddRatio, FinalAddValue) = (0, 0);
        if (caster != Entity)
        {
            FinalAddRatio -= OfBuff(Entity, FightAttrId.BuffEffectMinusPro);
            FinalAddValue -= OfBuff(Entity, FightAttrId.BuffEffectMinusValue);
        }
        if (caster is null) return;
        FinalAddRatio += OfBuff(caster, FightAttrId.BuffEffectAddPro);
        FinalAddValue += OfBuff(caster, FightAttrId.BuffEffectAddValue);
    }

    private float LifeTimeFrom(EntityBase? caster)
    {
        if (IsServerCtrl || RawData.Duration is < 0 or int.MaxValue) return Endless;
        if (RawData.Duration > 0) return RawData.Duration / Constants.UnitOfTime;
        var (ratio, added) = (0, 0);
        if (caster != Entity)
        {
            ratio -= OfBuff(Entity, FightAttrId.BuffTimeMinusPro);
            added -= OfBuff(Entity, FightAttrId.BuffTimeMinusValue);
        }
        if (caster is not null)
        {
            ratio += OfBuff(caster, FightAttrId.BuffTimeAddPro);
            added += OfBuff(caster, FightAttrId.BuffTimeAddValue);
            if (RawData.Skill is { } skill)
            {
                ratio += caster.GetAttrValue(FightAttrId.SkillBuffTimeAddx, skill.ID);
                added += caster.GetAttrValue(FightAttrId.SkillBuffTimeAdd, skill.ID);
            }
        }
        return Math.Max(0, (FightMath.Scaled(TimeOfRow(), ratio) + added) / Constants.UnitOfTime);
    }

    private int TimeOfRow()
    {
        var time = RawData.FormulaResult?.Time ?? Conf.Time;
        foreach (var result in RawData.FormulaResults ?? [])
            time += result.Config.Operation == FormulaConst.Settle_Op_Add ? result.Time : -result.Time;
        return time;
    }

    private int OfBuff(EntityBase entity, FightAttrId id) => entity.GetAttrValue(id, BaseConf.ID);
}
