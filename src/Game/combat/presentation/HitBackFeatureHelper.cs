namespace MORV.EntityExt;

/// <summary>How the current fight throws back those who are hit.</summary>
public static class HitBackFeatureHelper
{
    // Gap: they are thrown.

    public static void MakeCurrent(int fightType) { }

    public static void CleanCurrent() { }

    public static void Exec(in HitBackArgs args) { }

    public static void SetLayer(EntityBase entity) { }

    public static void ResetLayer(EntityBase entity) { }
}

/// <summary>Who threw whom, and by what.</summary>
public readonly record struct HitBackArgs(EntityBase atk, EntityBase def, ConfSkillLevel? confSkillLevel,
    ComputeContext? computeContext = null, DamageResult? damageResult = null)
{
    public static HitBackArgs FromContext(ComputeContext context, DamageResult damage) =>
        new(context.Attacker, damage.Target, context.Skill, context, damage);
}
