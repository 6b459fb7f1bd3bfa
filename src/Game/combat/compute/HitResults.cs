namespace MORV.EntityExt;

/// <summary>A result of a hit for one target.</summary>
public abstract class HitResult
{
    public EntityBase Target = null!;

    /// <summary>Resets the result for the next hit.</summary>
    internal abstract void Reset();
}

/// <summary>The damage of a hit to one of its targets. The flags are those of <see cref="FormulaConst"/>.</summary>
public sealed class DamageResult : HitResult
{
    public int TypeFlags;
    public int Physics;
    public int Magic;
    public int Final;

    /// <summary>The HP that the attacker gains, and the damage that it takes back.</summary>
    public int Suck;
    public int Rebound;
    public int Aggro;

    /// <summary>The armor that the target loses.</summary>
    public int Armor;
    public bool FirstBreakArmor;

    /// <summary>The share of the damage that belongs to the second half of a double hit.</summary>
    public float DoubleRatio;

    public bool Has(int flag) => (TypeFlags & flag) != 0;

    internal override void Reset()
    {
        (TypeFlags, Physics, Magic, Final) = (0, 0, 0, 0);
        (Suck, Rebound, Aggro, Armor) = (0, 0, 0, 0);
        (FirstBreakArmor, DoubleRatio) = (false, 0);
    }
}

/// <summary>Damage to an entity that is not a target of the hit.</summary>
public sealed class ExtDamageResult : HitResult
{
    public EntityBase? Attacker;
    public int TypeFlags;
    public int Clear;
    public int Final;

    internal override void Reset() => (Attacker, TypeFlags, Clear, Final) = (null, 0, 0, 0);
}

/// <summary>The result of a formula that a hit triggered.</summary>
public sealed class CommonResult : HitResult
{
    public EntityBase Trigger = null!;
    public FightFormulaResult Result;

    /// <summary>The attribute's value before a change that lasts only for the hit.</summary>
    public int OldValue;

    internal override void Reset() => OldValue = 0;
}

/// <summary>A buff that a hit gives.</summary>
public sealed class BufferResult : HitResult
{
    public ConfigSerDataSkillBuff Conf = null!;
    public ConfigSerDataSkillBuffBase BaseConf = null!;

    /// <summary>The results of formulas that stay with the buff.</summary>
    public List<FightFormulaResult>? FormulaResults;

    internal override void Reset() => FormulaResults = null;
}

/// <summary>The result of a formula: chance, effect, interval and time.</summary>
public record struct FightFormulaResult(ConfigSerDataFightFormula Config, int Odd, int Effect, int Freq, int Time);

/// <summary>Limits a value.</summary>
public interface ILimit
{
    int Clamp(int value);
}

/// <summary>The source of damage that comes from something other than a hit.</summary>
public enum DamageSourceType
{
    None,
    SceneBuffEnter,
    SceneBuffTick,
    SceneBuffExit,

    /// <summary>A poison bomb.</summary>
    DuBao,
}
