/*
 * Works on a DamageResult whose Final is already set, and derives Suck, Rebound or a separate
 * reflected hit from it. Each of the three steps first tests a chance, the odds of one side less
 * the resistance of the other, then takes a flat amount plus a ratio of Final, held within the
 * context's limit if there is one. ComputeDamageReflect also lowers Final, so a share computed
 * after it is smaller.
 */
namespace MORV.EntityExt;

/// <summary>What follows from the damage of a hit: HP for the attacker, and damage that comes back.</summary>
public static partial class ComputePipeline
{
    public static void ComputeSuck(ComputeContext context, DamageResult damage)
    {
        var (atk, def) = (AttrOf(context.Attacker), AttrOf(damage.Target));
        if (!FightMath.Happens(atk.SuckBloodOdd - def.UnSuckBloodOdd)) return;
        damage.Suck = ShareOf(damage.Final,
            atk.SuckBloodValue - def.UnSuckBloodValue, atk.SuckBloodPro - def.UnSuckBloodPro, context.LimitSuck);
        if (damage.Suck > 0) damage.TypeFlags |= FormulaConst.Damage_Flag_Suck;
    }

    public static void ComputeRebound(ComputeContext context, DamageResult damage)
    {
        var (atk, def) = (AttrOf(context.Attacker), AttrOf(damage.Target));
        if (!FightMath.Happens(def.ReboundOdd - atk.UnReboundOdd)) return;
        damage.Rebound = ShareOf(damage.Final,
            def.ReboundValue - atk.UnReboundValue, def.ReboundPro - atk.UnReboundPro, context.LimitRebound);
        if (damage.Rebound > 0) damage.TypeFlags |= FormulaConst.Damage_Flag_Rebound;
    }

    /// <summary>Reflected damage hurts the attacker instead of the target.</summary>
    public static void ComputeDamageReflect(ComputeContext context, DamageResult damage)
    {
        if (damage.Final == 0) return;
        var (atk, def, target) = (AttrOf(context.Attacker), AttrOf(damage.Target), damage.Target);
        if (!FightMath.Happens(def.ReflectOdd - atk.UnReflectOdd)) return;
        var (ratio, value) = target.Charactor.mStateTianShenShouHu != 0
            ? (def.GodReflectPro, def.GodReflectValue) : (def.ReflectPro, def.ReflectValue);
        var reflected = value + FightMath.Share(damage.Final, Math.Max(0, ratio - atk.UnReflectPro)) - atk.UnReflectValue;
        if (reflected > 0 && context.LimitReflect is { } limit) reflected = limit.Clamp(reflected);
        if (reflected <= 0) return;
        var back = context.AddExtDamageResult(target, context.Attacker, FormulaConst.Damage_Flag_Reflect, reflected);
        // The reflected amount isn't cut to what the target was due to lose: with Final 100 and
        // 130 reflected, Final becomes 0 and the attacker's result still starts at 130.
        damage.Final = Math.Max(0, damage.Final - reflected);
        ComputeDamageTransfer(context, context.Attacker, ref back.Final);
    }

    private static int ShareOf(int damage, int value, int ratio, ILimit? limit)
    {
        // Only the sum is kept from going below 0, so a negative value eats into the ratio's part:
        // damage 95, value -5 and a ratio of a tenth give 4.5, rounded up to 5.
        var share = Math.Max(0, (int)MathF.Ceiling(value + ratio / Constants.UnitOfPercent * damage));
        return limit?.Clamp(share) ?? share;
    }
}
