namespace MORV.EntityExt.Buffers;

/// <summary>
/// How long a buff lasts and how strong it is, by the attributes of its attacker and its bearer. Times are in seconds.
/// </summary>
public abstract partial class BuffBase
{
    private const float Endless = float.MaxValue;

    /// <summary>A base lifetime from this length on stands for no end.</summary>
    private const float EndlessBase = 1u << 31;

    private float _lifetime;
    private float _lifeTimer;

    /// <summary>The lifetime at the start; <see cref="MakeupDuration"/> takes shares of it.</summary>
    public float BaseLifeTime { get; set; }

    public float LifeTime => _lifetime;

    public float SurplusLifeTime => _lifetime - _lifeTimer;

    public bool IsFinished => _lifetime <= 0 || _lifetime < _lifeTimer;

    /// <summary>
    /// The attributes of attacker and bearer strengthen the buff by this ratio, in ten-thousandths, and by `FinalAddValue`.
    /// </summary>
    public int FinalAddRatio { get; private set; }

    public int FinalAddValue { get; private set; }

    /// <summary>The factor by which buffs multiply their numbers.</summary>
    protected internal float Strength => 1 + FinalAddRatio / Constants.UnitOfPercent;

    /// <summary>Whether the buff ends by itself.</summary>
    public bool CanDeplete() => _lifetime < Endless;

    public void ResetLifetime() => _lifeTimer = 0;

    public void ReduceLifetime(float delta) => _lifeTimer += delta;

    public void SetLifetime(float time) => _lifetime = time;

    public void SetLoopLifetime() => _lifetime = Endless;

    /// <summary>Ends the buff at its next update.</summary>
    public void SetInterrupt() => _lifetime = 0;

    /// <summary>Lengthens or shortens the buff: by ten-thousandths of `BaseLifeTime` and by milliseconds.</summary>
    public void MakeupDuration(int ratio, int fixedValue)
    {
        if (CanDeplete() && BaseLifeTime is >= 0 and < EndlessBase)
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
