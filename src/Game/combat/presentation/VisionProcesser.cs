namespace MORV.EntityExt;

/// <summary>Shows what blows do: flashes, effects, slow motion and numbers.</summary>
public static partial class VisionProcesser
{
    // Gap: blows are shown.

    public static void Initialize() { }

    public static void Uninitialize() { }

    public static DamageEffectPolicy GetDamageEffectPolicy() => DamageEffectPolicy.Recycle;

    public static void ChangeDamageEffectPolicy(DamageEffectPolicy policy) { }

    public static void DamageProcess(ComputeContext context, DamageResult damage) { }

    public static void ExtDamageProcess(ComputeContext context, ExtDamageResult extDamage) { }

    public static void HitEffect(ComputeContext context, DamageResult damage) { }

    public static void SuckEffect(EntityBase atk, EntityBase def, int suck) { }

    public static void TaoTaiEffect(EntityBase? atk, EntityBase def) { }

    public static void FormulaSettle(ConfigSerDataFightFormula formula, EntityBase def, EntityBase? atk, int effect) { }

    /// <summary>A number over <paramref name="def"/>; it rises over <paramref name="target"/> where there is one.</summary>
    public static void PopHpDam(EntityBase? atk, EntityBase def, int hp, FIGHT_HUD_TYPE fut, EntityBase? target,
        ConfigSerDataSkillBuffBase? config, HUD_UPDATE_CONFIG_CONTENT secondType)
    {
    }

    public static void PopHpDam(long atkGid, EntityBase def, int hp, FIGHT_HUD_TYPE fut, EntityBase? target = null) { }

    public static void PopHpDam(long atkGid, EntityBase def, int hp, FIGHT_HUD_TYPE fut, ConfigSerDataSkillBuffBase? buffConf) { }

    /// <summary>How much of something fell.</summary>
    public static void PopDropHud(EntityBase holder, int count, HUD_UPDATE_CONFIG_CONTENT hudType) { }

    public static void PopUseSkillAgain(EntityBase holder) { }

    /// <summary>Tells the tutorial whose armor broke.</summary>
    public static void GuideBreakArmor(int configId) { }
}
