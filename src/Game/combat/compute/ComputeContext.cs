namespace MORV.EntityExt;

/// <summary>One blow: who strikes with what, whom it meets, and what comes of it.</summary>
public sealed class ComputeContext
{
    public EntityBase Attacker = null!;
    public ConfSkillLevel Skill = null!;
    public ConfSkillBase SkillBase = null!;

    /// <summary>Which section of the skill's arguments counts.</summary>
    public int ImpactSection;

    /// <summary>Where the blow came from, and its direction.</summary>
    public Vector3 Position;
    public Vector3 forward;
    public bool IgnoreSuperArmor;
    public AOEHitEffectData HitEffect;

    /// <summary>From whom a chained hit jumped.</summary>
    public EntityBase? Indirect;

    /// <summary>What the blow cleared, and the sum and average of its damage.</summary>
    public int ExtFinalClear;
    public int ExtFinal;
    public int ExtAverage;

    /// <summary>Those whom the damage could not touch.</summary>
    public readonly List<EntityBase> Gods = [];
    public readonly List<DamageResult> DamageResults = [];
    public readonly List<ExtDamageResult> ExtDamageResults = [];
    public readonly List<CommonResult> CommonResults = [];
    public readonly List<CommonResult> CommonDamageResults = [];
    public readonly List<BufferResult> BufferResults = [];
    public DamageSourceType SourceType;
    public ILimit? LimitSuck;
    public ILimit? LimitRebound;
    public ILimit? LimitReflect;

    /// <summary>0 for the usual formula.</summary>
    public int DamageFormula => Skill.GetDamageArg(ImpactSection)?.Formula ?? 0;

    public bool MaybeDoDamage => Skill.GetDamageArg(ImpactSection) is not null;

    public DamageResult? GetDamageResult(EntityBase def)
    {
        foreach (var result in DamageResults)
            if (result.Target == def) return result;
        return null;
    }
}
