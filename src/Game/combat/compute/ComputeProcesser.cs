namespace MORV.EntityExt;

/// <summary>Judges blows: here, or by telling the server.</summary>
public static partial class ComputeProcesser
{
    // Gap: blows are judged.

    public static ComputeContext CreateContext(EntityBase attacker, EntityBase? indirect, ConfSkillLevel levelConf, ConfSkillBase baseConf,
        int impactSection, Vector3 position, Vector3 forward, DamageSourceType type) => new()
        {
            Attacker = attacker,
            Indirect = indirect,
            Skill = levelConf,
            SkillBase = baseConf,
            ImpactSection = impactSection,
            Position = position,
            forward = forward,
            SourceType = type,
        };

    public static void Process(ComputeContext context, List<EntityBase> defs) { }

    /// <summary>Judges a blow here, whoever runs the fight.</summary>
    public static void ProcessLocal(ComputeContext context, List<EntityBase> defs) { }

    public static void ImmediatelySettle(ConfigSerDataFightFormula formula, EntityBase def, EntityBase? atk, int effect) { }

    /// <summary>Takes HP and shows the number.</summary>
    public static void ProcessBufferDamage(EntityBase? atk, EntityBase def, int damage, int damageType) { }

    /// <summary>Throws back whom the server reports dead.</summary>
    public static void ProcessDeadHitBack(EntityBase atk, EntityBase def, ConfSkillLevel? confSkillLevel) { }
}
