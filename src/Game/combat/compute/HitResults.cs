namespace MORV.EntityExt;

/// <summary>
/// Something that a blow does to somebody. Entity objects are used again: whoever left the scene since the blow met him takes nothing
/// more, and whoever has his object now took nothing.
/// </summary>
public abstract class HitResult
{
    private long life;

    public EntityBase Target
    {
        get;
        set => (field, life) = (value, value.gid);
    } = null!;

    /// <summary>The object still belongs to the one whom the blow met, who may be gone.</summary>
    public bool IsTargetSame => Target.gid == life;

    public bool IsTargetHere => Target.IsRegistered && IsTargetSame;

    /// <summary>Makes it ready for the next blow.</summary>
    internal abstract void Reset();
}

/// <summary>What a blow does to one whom it met. The flags are those of <see cref="FormulaConst"/>.</summary>
public sealed class DamageResult : HitResult
{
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

    public bool Has(int flag) => (TypeFlags & flag) != 0;

    internal override void Reset()
    {
        (TypeFlags, Physics, Magic, Final) = (0, 0, 0, 0);
        (Suck, Rebound, Aggro, Armor) = (0, 0, 0, 0);
        (FirstBreakArmor, DoubleRatio) = (false, 0);
    }
}

/// <summary>Damage to somebody whom the blow did not meet.</summary>
public sealed class ExtDamageResult : HitResult
{
    public EntityBase? Attacker;
    public int TypeFlags;
    public int Clear;
    public int Final;

    internal override void Reset() => (Attacker, TypeFlags, Clear, Final) = (null, 0, 0, 0);
}

/// <summary>A formula that a blow set off.</summary>
public sealed class CommonResult : HitResult
{
    public EntityBase Trigger = null!;
    public FightFormulaResult Result;

    /// <summary>What the attribute was, where the change lasts only for the blow.</summary>
    public int OldValue;

    internal override void Reset() => OldValue = 0;
}

/// <summary>A buff that a blow gives.</summary>
public sealed class BufferResult : HitResult
{
    public ConfigSerDataSkillBuff Conf = null!;
    public ConfigSerDataSkillBuffBase BaseConf = null!;

    /// <summary>They go on with the buff.</summary>
    public List<FightFormulaResult>? FormulaResults;

    internal override void Reset() => FormulaResults = null;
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
