namespace MORV.EntityExt;

/// <summary>
/// A result of a hit for one target. Entity objects are reused: a target that has left the scene since the hit takes nothing
/// more, and
/// another entity with the same object takes nothing either.
/// </summary>
public abstract class HitResult
{
    private long life;

    public EntityBase Target
    {
        get;
        set => (field, life) = (value, value.gid);
    } = null!;

    /// <summary>Whether the object still belongs to the target of the hit, which may have left the scene.</summary>
    public bool IsTargetSame => Target.gid == life;

    public bool IsTargetHere => Target.IsRegistered && IsTargetSame;

    /// <summary>Makes it ready for the next hit.</summary>
    internal abstract void Reset();
}

/// <summary>The damage of a hit to one of its targets. The flags are those of <see cref="FormulaConst"/>.</summary>
public sealed class DamageResult : HitResult
{
    public int TypeFlags;
    public int Physics;
    public int Magic;
    public int Final;

    /// <summary>The HP that the attacker gains, and the damage that comes back to it.</summary>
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

/// <summary>Damage to an entity that is not a target of the hit.</summary>
public sealed class ExtDamageResult : HitResult
{
    public EntityBase? Attacker;
    public int TypeFlags;
    public int Clear;
    public int Final;

    internal override void Reset() => (Attacker, TypeFlags, Clear, Final) = (null, 0, 0, 0);
}

/// <summary>A formula that a hit set off.</summary>
public sealed class CommonResult : HitResult
{
    public EntityBase Trigger = null!;
    public FightFormulaResult Result;

    /// <summary>What the attribute was, where the change lasts only for the hit.</summary>
    public int OldValue;

    internal override void Reset() => OldValue = 0;
}

/// <summary>A buff that a hit gives.</summary>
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

/// <summary>Where damage comes from if not from a hit.</summary>
public enum DamageSourceType
{
    None,
    SceneBuffEnter,
    SceneBuffTick,
    SceneBuffExit,

    /// <summary>A bomb of poison.</summary>
    DuBao,
}
