namespace MORV.EntityExt;

/// <summary>
/// One hit: the attacker, the skill, the targets and the results. A hit may trigger another one, so each has a context of its
/// own. The code that creates a context disposes it; the next hit then reuses it with its result objects.
/// </summary>
public sealed class ComputeContext : IDisposable
{
    private static readonly Stack<ComputeContext> Free = [];

    private bool isFree;

    public EntityBase Attacker = null!;
    public ConfSkillLevel Skill = null!;
    public ConfSkillBase SkillBase = null!;

    /// <summary>The section of the skill's arguments that this hit uses.</summary>
    public int ImpactSection;

    /// <summary>The position that the hit came from, and its direction.</summary>
    public Vector3 Position;
    public Vector3 forward;
    public DamageSourceType SourceType;

    /// <summary>The target that a chained hit jumped from.</summary>
    public EntityBase? Indirect;
    public bool IgnoreSuperArmor;
    public AOEHitEffectData HitEffect;

    /// <summary>The damage from the attacker's `ClearingValue`, and the sum and average of the damage of the hit.</summary>
    public int ExtFinalClear;
    public int ExtFinal;
    public int ExtAverage;

    /// <summary>The targets of a skill, collected until the hit is computed.</summary>
    internal List<EntityBase> Defenders { get; } = [];

    /// <summary>The targets that take no damage.</summary>
    public List<EntityBase> Gods { get; } = [];

    public List<DamageResult> DamageResults { get; } = [];

    public List<ExtDamageResult> ExtDamageResults { get; } = [];

    public List<CommonResult> CommonResults { get; } = [];

    /// <summary>The results of formulas for the damage that is being computed.</summary>
    public List<CommonResult> CommonDamageResults { get; internal set; } = [];

    public List<BufferResult> BufferResults { get; } = [];

    /// <summary>The damage of this hit to entities that share their HP, by gid, before any of it is applied.</summary>
    internal Dictionary<long, int> SharedDamage { get; } = [];

    public ILimit? LimitSuck;
    public ILimit? LimitRebound;
    public ILimit? LimitReflect;

    /// <summary>The damage formula of the skill; 0 for the usual one.</summary>
    public int DamageFormula => DamageArg?.Formula ?? 0;

    public bool MaybeDoDamage => DamageArg is not null;

    internal ConfSkillArg_Damage? DamageArg => Skill.GetDamageArg(ImpactSection);

    /// <summary>Whether the hit changes HP at once; for other modes other code may change them later.</summary>
    internal bool SettlesNow => Skill.GetSettleArg(ImpactSection) is null or { Mode: FormulaConst.Settle_D_Immediately };

    internal static ComputeContext Create(EntityBase attacker, EntityBase? indirect, ConfSkillLevel levelConf,
        ConfSkillBase baseConf, int impactSection, Vector3 position, Vector3 forward, DamageSourceType type)
    {
        var context = Free.TryPop(out var used) ? used : new ComputeContext();
        context.isFree = false;
        (context.Attacker, context.Indirect, context.SourceType) = (attacker, indirect, type);
        (context.Skill, context.SkillBase, context.ImpactSection) = (levelConf, baseConf, impactSection);
        (context.Position, context.forward) = (position, forward);
        return context;
    }

    /// <summary>The first result for a target; a target that was hit twice has two.</summary>
    public DamageResult? GetDamageResult(EntityBase def)
    {
        foreach (var result in DamageResults)
            if (result.Target == def) return result;
        return null;
    }

    public DamageResult AddDamageResult(EntityBase target) => Add(DamageResults, target);

    public ExtDamageResult AddExtDamageResult(EntityBase? attacker, EntityBase target, int typeFlags, int final)
    {
        var result = Add(ExtDamageResults, target);
        (result.Attacker, result.TypeFlags, result.Final) = (attacker, typeFlags, final);
        return result;
    }

    public void Dispose()
    {
        if (isFree) return;
        isFree = true;
        Defenders.Clear();
        Gods.Clear();
        SharedDamage.Clear();
        GiveBack(DamageResults);
        GiveBack(ExtDamageResults);
        GiveBack(CommonResults);
        GiveBack(CommonDamageResults);
        GiveBack(BufferResults);
        (IgnoreSuperArmor, HitEffect, ExtFinalClear, ExtFinal, ExtAverage) = (false, default, 0, 0, 0);
        (LimitSuck, LimitRebound, LimitReflect) = (null, null, null);
        Free.Push(this);
    }

    internal static T Add<T>(List<T> results, EntityBase target) where T : HitResult, new()
    {
        var result = Results<T>.Take();
        result.Target = target;
        results.Add(result);
        return result;
    }

    internal static void GiveBack<T>(List<T> results) where T : HitResult, new()
    {
        foreach (var result in results) Results<T>.GiveBack(result);
        results.Clear();
    }

    private static class Results<T> where T : HitResult, new()
    {
        private static readonly Stack<T> Free = [];

        public static T Take() => Free.TryPop(out var used) ? used : new T();

        public static void GiveBack(T result)
        {
            result.Reset();
            Free.Push(result);
        }
    }
}
