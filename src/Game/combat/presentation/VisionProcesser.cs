/*
 * Turns the outcome of a hit into numbers over entities and triggers the matching effects.
 * DamageProcess handles the main result and ExtDamageProcess the extra ones; both pick a kind of
 * number from the damage flags through KindOf and an ordered table. The numbers then go through
 * Pop to the main PopHpDam overload, which drops those without an attacker or target and lets
 * ViewerClassOf choose the style for the player's view. Other code can enter at PopHpDam directly,
 * with an entity or its gid.
 */
namespace MORV.EntityExt;

/// <summary>
/// Shows the results of hits. This part shows the numbers; the style of each depends on the kind of hit,
/// the attacker and the target.
/// </summary>
public static partial class VisionProcesser
{
    /// <summary>If a hit has several flags, its number shows only the first of these.</summary>
    private static readonly int[] PrimaryFlags =
    [
        FormulaConst.Damage_Flag_Crit10, FormulaConst.Damage_Flag_TouXi, FormulaConst.Damage_Flag_Clear,
        FormulaConst.Damage_Flag_Crit, FormulaConst.Damage_Flag_Back,
    ];

    /// <summary>
    /// KindOf takes the first match, so the order is a ranking. DamageEffect reduces the flags to
    /// one primary flag beforehand: a hit with ImmKill and Crit arrives here as Crit alone and
    /// becomes BAO_JI. ImmKill and Counteract therefore count only when no primary flag is set.
    /// </summary>
    private static readonly (int Flag, FIGHT_HUD_TYPE Kind)[] KindsOfDamage =
    [
        (FormulaConst.Damage_Flag_Crit10, FIGHT_HUD_TYPE.FEN_SI),
        (FormulaConst.Damage_Flag_TouXi, FIGHT_HUD_TYPE.TOU_XI),
        (FormulaConst.Damage_Flag_ImmKill, FIGHT_HUD_TYPE.TAO_TAI),
        (FormulaConst.Damage_Flag_Clear, FIGHT_HUD_TYPE.QING_SUAN),
        (FormulaConst.Damage_Flag_Crit, FIGHT_HUD_TYPE.BAO_JI),
        (FormulaConst.Damage_Flag_Back, FIGHT_HUD_TYPE.BEI_JI),
        (FormulaConst.Damage_Flag_Counteract, FIGHT_HUD_TYPE.SHIELD_COUNTERACT),
    ];

    private static readonly (int Flag, FIGHT_HUD_TYPE Kind)[] KindsOfExtraDamage =
    [
        (FormulaConst.Damage_Flag_Reflect, FIGHT_HUD_TYPE.FAN_SHE),
        (FormulaConst.Damage_Flag_Transfer, FIGHT_HUD_TYPE.DMG_TRANSFER),
        (FormulaConst.Damage_Flag_LifeShare, FIGHT_HUD_TYPE.DMG_LIFESHARE),
    ];

    /// <summary>Shows a result of a hit. A hit that changes no HP yet shows no numbers either.</summary>
    public static void DamageProcess(ComputeContext context, DamageResult damage)
    {
        if (context.SettlesNow)
        {
            DamageEffect(context, damage);
            if (damage.Suck >= 1) SuckEffect(context.Attacker, damage.Target, damage.Suck);
            // The target is passed as the attacker here, because the rebound damage strikes the
            // one who hit.
            if (damage.Rebound >= 1) Pop(damage.Target, context.Attacker, damage.Rebound, FIGHT_HUD_TYPE.FAN_SHANG);
        }
        // From here on SettlesNow no longer matters: a hit that shows no numbers still starts its
        // effects.
        if (damage.Has(FormulaConst.Damage_Flag_ImmKill)) TaoTaiEffect(context.Attacker, damage.Target);
        HitEffect(context, damage);
    }

    public static void ExtDamageProcess(ComputeContext context, ExtDamageResult extDamage)
    {
        var (attacker, target) = (extDamage.Attacker ?? context.Attacker, extDamage.Target);
        // The kind is determined before the swap below, since KindOf must look at the entity that
        // was really hit.
        var kind = KindOf(target, extDamage.TypeFlags, KindsOfExtraDamage);
        // For this kind the entity that takes the damage is passed as the attacker.
        if (kind == FIGHT_HUD_TYPE.DMG_TRANSFER) (attacker, target) = (target, attacker);
        Pop(attacker, target, extDamage.Final, kind);
    }

    public static void FormulaSettle(ConfigSerDataFightFormula formula, EntityBase def, EntityBase? atk, int effect)
    {
        // A Hud of 0 means that the formula shows no number. Other values are cast unchecked, so
        // they must match the members of FIGHT_HUD_TYPE.
        if (formula.Hud == 0) return;
        var buff = formula.BufferId > 0 ? BuffManager.Instance.GetBaseConfByLevelId(formula.BufferId) : null;
        PopHpDam(atk, def, effect, (FIGHT_HUD_TYPE)formula.Hud, def, buff, HUD_UPDATE_CONFIG_CONTENT.NONE);
    }

    /// <summary>Shows a number for <paramref name="def"/>; it rises over <paramref name="target"/> unless that is null.</summary>
    public static void PopHpDam(EntityBase? atk, EntityBase? def, int hp, FIGHT_HUD_TYPE fut, EntityBase? target,
        ConfigSerDataSkillBuffBase? config, HUD_UPDATE_CONFIG_CONTENT secondType)
    {
        // The gid overloads pass on their lookup result unchecked and FormulaSettle may have no
        // attacker, so a missing entity ends here without a number.
        if (atk is null || def is null) return;
        if (fut == FIGHT_HUD_TYPE.DMG_TRANSFER && atk.camp is 1 or 2)
        {
            // A transfer shows the same value over both entities, and target is ignored.
            // ExtDamageProcess has swapped the two, so atk is the one that takes the damage.
            atk.PopHpDam(hp, fut, PLAYER_TYPE.ROLE, atk, config, secondType);
            def.PopHpDam(hp, fut, PLAYER_TYPE.ENEMY_ROLE, atk, config, secondType);
            return;
        }
        (target ?? def).PopHpDam(hp, fut, ViewerClassOf(atk, def), atk, config, secondType);
    }

    /// <summary>
    /// A bare null as fifth argument would fit both this overload and the next, so name the
    /// argument or leave it out.
    /// </summary>
    public static void PopHpDam(long atkGid, EntityBase? def, int hp, FIGHT_HUD_TYPE fut, EntityBase? target = null) =>
        PopHpDam(EntityManager.Instance.GetUpdateEntity(atkGid), def, hp, fut, target, null, HUD_UPDATE_CONFIG_CONTENT.NONE);

    public static void PopHpDam(long atkGid, EntityBase? def, int hp, FIGHT_HUD_TYPE fut, ConfigSerDataSkillBuffBase? buffConf) =>
        PopHpDam(EntityManager.Instance.GetUpdateEntity(atkGid), def, hp, fut, null, buffConf, HUD_UPDATE_CONFIG_CONTENT.NONE);

    /// <summary>Shows a number of dropped things.</summary>
    public static void PopDropHud(EntityBase holder, int count, HUD_UPDATE_CONFIG_CONTENT hudType) =>
        holder.PopHpDam(count, FIGHT_HUD_TYPE.ATTACK_UP, PLAYER_TYPE.ROLE, holder, null, hudType);

    public static void PopUseSkillAgain(EntityBase holder) => Pop(holder, holder, 0, FIGHT_HUD_TYPE.USE_SKILL_AGAIN);

    private static int GetPriorityDamageFlags(int flags)
    {
        // A hit with Crit and Back yields Crit alone. Without a primary flag the value stays
        // whole, so that Double, ImmKill and Counteract can still be read from it.
        foreach (var primary in PrimaryFlags)
            if ((flags & primary) != 0) return primary;
        return flags;
    }

    private static FIGHT_HUD_TYPE KindOf(EntityBase def, int flags, (int Flag, FIGHT_HUD_TYPE Kind)[] kinds)
    {
        // This mode of the target outranks every flag.
        if (def.Charactor.mBeDamageMode == BeDamageMode.Accumulation) return FIGHT_HUD_TYPE.YAN_CHI_CHI_XU;
        foreach (var (flag, kind) in kinds)
            if ((flags & flag) != 0) return kind;
        return FIGHT_HUD_TYPE.NORMAL;
    }

    private static void DamageEffect(ComputeContext context, DamageResult damage)
    {
        if (damage.Final <= 0) return;
        var (attacker, target) = (context.Attacker, damage.Target);
        var flags = GetPriorityDamageFlags(damage.TypeFlags);
        var kind = context.SourceType == DamageSourceType.DuBao ? FIGHT_HUD_TYPE.DU_BAO : KindOf(target, flags, KindsOfDamage);
        // Double splits the damage without changing its sum: a Final of 101 with a DoubleRatio of
        // 0.5 gives a second number of 51 and a first of 50. The flags are already reduced, so a
        // hit with a primary flag shows one undivided number.
        var second = (flags & FormulaConst.Damage_Flag_Double) == 0 ? 0 : (int)MathF.Ceiling(damage.Final * damage.DoubleRatio);
        Pop(attacker, target, damage.Final - second, kind);
        if (second > 0) Pop(attacker, target, second, kind, HUD_UPDATE_CONFIG_CONTENT.SHUANG_JI);
    }

    private static void Pop(EntityBase atk, EntityBase def, int value, FIGHT_HUD_TYPE kind,
        HUD_UPDATE_CONFIG_CONTENT secondType = HUD_UPDATE_CONFIG_CONTENT.NONE) =>
        PopHpDam(atk, def, value, kind, null, null, secondType);

    /// <summary>The kind of number from the player's point of view: a hit of the own hero, of a pet, of an enemy.</summary>
    private static PLAYER_TYPE ViewerClassOf(EntityBase atk, EntityBase def)
    {
        // The order of the checks matters. A pet that hits the own hero gives ENEMY_ROLE, because
        // the hero is looked for on both sides before pets are, and a hero that hits itself gives
        // ROLE.
        var (striker, struck) = (ScenesManager.Instance.GetEntityPowerType(atk), ScenesManager.Instance.GetEntityPowerType(def));
        if (striker == HUD_POWER_TYPE.ROLE) return PLAYER_TYPE.ROLE;
        if (struck == HUD_POWER_TYPE.ROLE) return PLAYER_TYPE.ENEMY_ROLE;
        if (striker == HUD_POWER_TYPE.PET) return PetClassOf(atk, PLAYER_TYPE.PET, PLAYER_TYPE.PARTNER_PLAYER);
        if (struck == HUD_POWER_TYPE.PET) return PetClassOf(def, PLAYER_TYPE.ENEMY_PET, PLAYER_TYPE.ENEMY_PARTNER_PLAYER);
        return striker is HUD_POWER_TYPE.PLAYER or HUD_POWER_TYPE.PARTNER
            ? PLAYER_TYPE.PARTNER_PLAYER : PLAYER_TYPE.ENEMY_PARTNER_PLAYER;
    }

    private static PLAYER_TYPE PetClassOf(EntityBase pet, PLAYER_TYPE own, PLAYER_TYPE friends) =>
        ScenesManager.Instance.IsMyPet(pet) ? own : pet.camp == EntityCampMask.Friend ? friends : PLAYER_TYPE.OTHER;
}
