namespace MORV.EntityExt;

/// <summary>What a blow does to one whom it met. The flags are those of <see cref="FormulaConst"/>.</summary>
public sealed class DamageResult
{
    public EntityBase Target = null!;
    public int TypeFlags;
    public int Physics;
    public int Magic;
    public int Final;

    /// <summary>What the attacker gains, and what he gets back.</summary>
    public int Suck;
    public int Rebound;
    public int Aggro;

    /// <summary>What the armor loses.</summary>
    public int Armor;
    public bool FirstBreakArmor;

    /// <summary>How much of it is the second half of a double hit.</summary>
    public float DoubleRatio;
}

/// <summary>Damage to somebody whom the blow did not meet.</summary>
public sealed class ExtDamageResult
{
    public EntityBase? Attacker;
    public EntityBase Target = null!;
    public int TypeFlags;
    public int Clear;
    public int Final;
}

/// <summary>A formula that a blow set off.</summary>
public sealed class CommonResult
{
    public EntityBase Trigger = null!;
    public EntityBase Target = null!;
    public FightFormulaResult Result;

    /// <summary>What the attribute was, where the change lasts only for the blow.</summary>
    public int OldValue;
}

/// <summary>A buff that a blow gives.</summary>
public sealed class BufferResult
{
    public EntityBase Target = null!;
    public ConfigSerDataSkillBuff Conf = null!;
    public ConfigSerDataSkillBuffBase BaseConf = null!;
    public List<FightFormulaResult>? FormulaResults;
}

/// <summary>What a formula came to: a chance, how much, how often and how long.</summary>
public record struct FightFormulaResult(ConfigSerDataFightFormula Config, int Odd, int Effect, int Freq, int Time);

/// <summary>Keeps a value within its bounds.</summary>
public interface ILimit
{
    int Clamp(int value);
}

/// <summary>Where damage comes from if not from a blow.</summary>
public enum DamageSourceType
{
    None,
    SceneBuffEnter,
    SceneBuffTick,
    SceneBuffExit,

    /// <summary>A bomb of poison.</summary>
    DuBao,
}
