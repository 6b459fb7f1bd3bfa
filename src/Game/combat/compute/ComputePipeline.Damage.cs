/*
 * Turns one hit on one target into a DamageResult in the context. ComputeDamage first settles
 * armor, back hit and crit in a Hit, because the corrections in NormalDamage depend on them. It
 * then picks the formula from the skill's damage argument, and applies the skill, source,
 * double-hit and balance changes to Final in that order. The targets of one context share
 * ExtFinalClear, which the clearing formula fills for the first of them.
 */
namespace MORV.EntityExt;

/// <summary>The damage of one hit to one target. The order of the steps and where they round must match the server's.</summary>
public static partial class ComputePipeline
{
    /// <summary>
    /// A gap of 30 levels counts as 10, so the factor in ForLevels never falls below 1 - 0.025 -
    /// 0.025 = 0.95.
    /// </summary>
    private const int MaxLevelDifference = 10;

    /// <summary>Computes the damage of the hit to a target, and adds it to the results.</summary>
    public static void ComputeDamage(ComputeContext context, EntityBase def)
    {
        var result = context.AddDamageResult(def);
        var hit = new Hit(context, def);
        result.Armor = ArmorDamage(hit);
        var (armor, isProtected) = (def.Armor, def.IsFreeUnhit);
        // True only for the hit that takes armor from at least 1 to below 1: armor 30 with 30
        // armor damage counts, armor already at 0 doesn't.
        result.FirstBreakArmor = !isProtected && def.MaxArmor >= 1 && armor >= 1 && armor - result.Armor < 1;
        // Wider than FirstBreakArmor: a target whose armor was gone before the hit, or that has
        // none, counts as well, even while it is protected.
        hit.IsArmorDown = armor < 1 || (!isProtected && armor - result.Armor < 1);
        hit.IsBack = IsBackHit(context, def);
        hit.IsCrit = FightMath.Happens(CritOf(hit));
        if (hit.IsBack) result.TypeFlags |= FormulaConst.Damage_Flag_Back;
        if (hit.IsCrit) result.TypeFlags |= FormulaConst.Damage_Flag_Crit;
        if (result.FirstBreakArmor) result.TypeFlags |= FormulaConst.Damage_Flag_Armor;

        var formula = (ComputeType)context.DamageFormula;
        // DamageFormula is 0 without a damage argument, so an arm for another formula can rely on
        // DamageArg.
        result.Final = formula switch
        {
            ComputeType.Normal => NormalDamage(hit, result),
            ComputeType.Ratio1 => FightMath.Share(def.MaxHp, context.DamageArg!.FormulaArg1),
            ComputeType.Ratio2 => FightMath.Share(def.Hp, context.DamageArg!.FormulaArg1),
            ComputeType.Liquidation => ClearingDamage(hit, result),
            _ => throw new ArgumentException($"Formula({context.Skill.ID}, {context.Skill.Level}): {(int)formula}"),
        };
        result.Final = Math.Max(1, FightMath.Scaled(result.Final, hit.Atk.DmgAddxSkill));
        // Runs after the skill's scaling, so an amount that replaces Final here isn't scaled by
        // DmgAddxSkill, but the balance ratio below still changes it.
        AddSource(hit, result);
        if (formula == ComputeType.Normal) AddDoubleHit(hit, result);
        if (ComputeConfigs.PVPBalance_I_GlobalEffectRatio is not 0 and var balance)
            result.Final = FightMath.Scaled(result.Final, balance);
    }

    /// <summary>Whether a hit comes from behind.</summary>
    public static bool IsBackHit(ComputeContext context, EntityBase def)
    {
        var (atk, own) = (AttrOf(context.Attacker), AttrOf(def));
        var ratio = Math.Max(0, atk.BackHitAnglePro - own.UnBackHitAnglePro + Constants.UnitOfPercent) / Constants.UnitOfPercent;
        // The vector runs from the hit's position to the target, so a hit from straight behind
        // points the same way as the target's forward and gives an angle near 0, one from the
        // front an angle near 180.
        return (def.position - context.Position).AngleOnXZ(def.forward)
            < (atk.BackHitAngleValue - own.UnBackHitAngleValue) * ratio;
    }

    /// <summary>The sum of an attribute's values for all buffs that `buffOwner` has.</summary>
    public static int GetBuffCorrect(EntityBase buffOwner, EntityBase attrOwner, FightAttrId id)
    {
        var sum = 0;
        // The values belong to `attrOwner`, the buffs to `buffOwner`: with values 100 for buff 7
        // and 50 for buff 9, an owner of buff 9 alone gives 50. An attribute without values gives
        // 0.
        if (AttrOf(attrOwner).GetComplex((int)id) is not { } values) return sum;
        foreach (var (buffId, value) in values)
            if (buffOwner.HasBuffId(buffId)) sum += value;
        return sum;
    }

    /// <summary>The bonus that heroes and pets have gained in training.</summary>
    public static int GetTrainAttackAdd(FightAttr atkAttr, EntityBase atk, bool isPvP)
    {
        if (FightHelper.IsPlayerOrRole(atk)) return isPvP ? atkAttr.PvpRoleAdd : atkAttr.PveRoleAdd;
        if (FightHelper.IsPet(atk)) return isPvP ? atkAttr.PvpPetAdd : atkAttr.PvePetAdd;
        return 0;
    }

    /// <summary>
    /// Counterpart of GetTrainAttackAdd for the target; NormalDamage subtracts it from the
    /// attacker's bonus, so the difference can be negative.
    /// </summary>
    public static int GetTrainDefendRed(FightAttr defAttr, EntityBase def, bool isPvP)
    {
        if (FightHelper.IsPlayerOrRole(def)) return isPvP ? defAttr.PvpRoleRed : defAttr.PveRoleRed;
        if (FightHelper.IsPet(def)) return isPvP ? defAttr.PvpPetRed : defAttr.PvePetRed;
        return 0;
    }

    /// <summary>
    /// Falls back to NoAttributes for an entity without data, so the formulas need no null checks.
    /// </summary>
    private static FightAttr AttrOf(EntityBase entity) => entity.Charactor.mData?.Attr ?? NoAttributes;

    /// <summary>
    /// The values that ratio attributes multiply; the current ones from AttrOf are added to that
    /// product, not multiplied themselves.
    /// </summary>
    private static FightAttr BaseAttrOf(EntityBase entity) => entity.Charactor.mData?.BaseAttr ?? NoAttributes;

    /// <summary>
    /// The ratios of attacker and skill add up before they multiply the original Hit: original 100,
    /// current 120 and a ratio sum of one half give 50 + 120 = 170, times the skill's factor.
    /// </summary>
    private static int ArmorDamage(in Hit hit) => FightMath.Cut(
        ((hit.Atk.Hitx + hit.Context.Skill.DestroyArmor) / Constants.UnitOfPercent * hit.AtkBase.Hit + hit.Atk.Hit)
        * hit.Context.SkillBase.DestroyArmorFactor);

    /// <summary>
    /// Each side is rounded on its own before the subtraction; rounding the difference once could
    /// give another chance.
    /// </summary>
    private static int CritOf(in Hit hit) =>
        FightMath.Cut(Raised(hit.Atk.Crit, hit.AtkBase.Crit, hit.Atk.Critx))
        - FightMath.Cut(Raised(hit.Def.UnCrit, hit.DefBase.UnCrit, hit.Def.UnCritx));

    /// <summary>A value, raised by a share of the entity's original value.</summary>
    private static float Raised(int value, int own, int ratio) => value + (float)own * ratio / Constants.UnitOfPercent;

    private static int NormalDamage(in Hit hit, DamageResult result)
    {
        var (atk, def) = (hit.Atk, hit.Def);
        result.Physics = Pierce(Raised(atk.PhyAtk, hit.AtkBase.PhyAtk, atk.PhyAtkx),
            Raised(def.PhyDef, hit.DefBase.PhyDef, def.PhyDefx),
            atk.UnPhyDefPro, atk.UnPhyDefValue, ComputeConfigs.Coefficient_Phy);
        result.Magic = Pierce(Raised(atk.MagAtk, hit.AtkBase.MagAtk, atk.MagAtkx),
            Raised(def.MagDef, hit.DefBase.MagDef, def.MagDefx),
            atk.UnMagDefPro, atk.UnMagDefValue, ComputeConfigs.Coefficient_Magic);
        var physics = result.Physics * ((atk.PhyDmgAddx - def.PhyDmgRedx) / Constants.UnitOfPercent + 1)
            + atk.PhyDmgAdd - def.PhyDmgRed;
        var magic = result.Magic * ((atk.MagDmgAddx - def.MagDmgRedx) / Constants.UnitOfPercent + 1)
            + atk.MagDmgAdd - def.MagDmgRed;
        // The minimum of 1 holds for the sum, not for each kind, so a negative part lowers the
        // other: 100 physical and -30 magic leave 70.
        var damage = FightMath.Cut(Math.Max(1, physics + magic));
        damage = ForLevels(damage, hit.Context.Attacker.Charactor.mLevel, hit.Target.Charactor.mLevel);
        damage = Correct(hit, damage);
        damage = Math.Max(1, FightMath.Cut(damage * RandomSource.Range(0.95f, 1.05f)));
        var isPvP = FightHelper.IsLocalPvP();
        var training = GetTrainAttackAdd(atk, hit.Context.Attacker, isPvP) - GetTrainDefendRed(def, hit.Target, isPvP);
        // Rounding up favours the attacker either way: for damage 101, a tenth more adds 11 and a
        // tenth less takes away only 10.
        damage = Math.Max(1, damage + (int)MathF.Ceiling(damage * (training / Constants.UnitOfPercent)));
        return hit.Context.Attacker.Charactor.mStateTiredOver >= 1
            ? FightMath.Scaled(damage, atk.GetComplex(FightAttrId.TiredBurstSkillDmgAddPro, hit.Context.Skill.ID)) : damage;
    }

    /// <summary>The part of an attack that gets through the defence, and a share that always does.</summary>
    private static int Pierce(float attack, float defence, int ignoredRatio, int ignored, int coefficient)
    {
        // The ratio shrinks the defence before the flat part is taken off: defence 80, a quarter
        // ignored and 10 flat leave 50. Attack 100 then gets 50 through, plus 5 for a coefficient
        // of 5%; against a huge defence those 5 remain.
        var standing = Math.Max(0, defence * (1 - ignoredRatio / Constants.UnitOfPercent) - ignored);
        return FightMath.Cut(Math.Max(0, attack - standing) + FightMath.Cut(attack * coefficient / Constants.UnitOfPercent));
    }

    /// <summary>Targets of a higher level take a little less damage.</summary>
    private static int ForLevels(int damage, int atkLevel, int defLevel)
    {
        if (atkLevel >= defLevel) return damage;
        var levels = Math.Min(MaxLevelDifference, defLevel - atkLevel);
        // Ten levels give a factor of 0.95, so 1010 damage becomes 959.5 and is cut to 959.
        return Math.Max(1, (int)(damage * (1 - 0.0025 * levels - 0.00025 * levels * levels)));
    }

    private static int ClearingDamage(in Hit hit, DamageResult result)
    {
        var (context, attacker) = (hit.Context, hit.Context.Attacker);
        // Filled once and then reused, so each further target takes its share of the same amount.
        // Dispose sets it back to 0, which makes the next hit compute it anew.
        if (context.ExtFinalClear < 1)
        {
            var most = context.Skill.GetMaxClearFixed()
                + FightMath.Cut((float)attacker.MaxHp * context.Skill.GetMaxClearValue() / Constants.UnitOfPercent);
            // The attacker's mBeDamageClearing counts only up to the skill's maximum, a fixed
            // amount plus a share of the attacker's MaxHp.
            var taken = Math.Min(most, attacker.Charactor.mBeDamageClearing);
            context.ExtFinalClear = FightMath.Scaled(taken, hit.Atk.ClearTransferDmgAddPro) + hit.Atk.ClearTransferDmgAddValue;
        }
        result.TypeFlags |= FormulaConst.Damage_Flag_Clear;
        return FightMath.Cut((float)context.ExtFinalClear * context.DamageArg!.FormulaArg1 / Constants.UnitOfPercent);
    }

    /// <summary>Scene buffs and poison bombs have formulas of their own.</summary>
    private static void AddSource(in Hit hit, DamageResult result)
    {
        var (context, skill) = (hit.Context, hit.Context.Skill.ID);
        switch (context.SourceType)
        {
            case DamageSourceType.SceneBuffEnter or DamageSourceType.SceneBuffTick or DamageSourceType.SceneBuffExit:
                var ratio = hit.Atk.GetComplex(FightAttrId.SkillSceneBuffInOutDmgPro, skill) / Constants.UnitOfPercent + 1;
                result.Final = Math.Max(1,
                    FightMath.Cut(hit.Atk.GetComplex(FightAttrId.SkillSceneBuffInOutDmgValue, skill) + ratio * result.Final));
                break;
            // Without a preset ExtFinal the damage from the formula stands.
            case DamageSourceType.DuBao when context.ExtFinal >= 1:
                result.Final = context.ExtFinal;
                break;
        }
    }

    private static void AddDoubleHit(in Hit hit, DamageResult result)
    {
        var (atk, def) = (hit.Atk, hit.Def);
        if (!FightMath.Happens(atk.DouHurtOdd - def.UnDouHurtOdd)) return;
        var (ratio, value) = (Math.Max(0, atk.DouHurtPro - def.UnDouHurtPro), Math.Max(0, atk.DouHurtValue - def.UnDouHurtValue));
        if (ratio == 0 && value == 0) return;
        var extra = FightMath.Share(result.Final, ratio) + value;
        result.TypeFlags |= FormulaConst.Damage_Flag_Double;
        result.Final += extra;
        // The share of the new total, not of the damage before: 100 with 70 extra gives 70 / 170,
        // about 0.41. It is a ratio, so it still fits after the balance scaling.
        result.DoubleRatio = extra / (float)result.Final;
    }

    /// <summary>Attacker and target of a hit with their attributes, read once.</summary>
    private struct Hit(ComputeContext context, EntityBase target)
    {
        public readonly ComputeContext Context = context;
        public readonly EntityBase Target = target;
        public readonly FightAttr Atk = AttrOf(context.Attacker);
        public readonly FightAttr AtkBase = BaseAttrOf(context.Attacker);
        public readonly FightAttr Def = AttrOf(target);
        public readonly FightAttr DefBase = BaseAttrOf(target);
        /// <summary>
        /// These three stay false until ComputeDamage sets them, which must happen before
        /// NormalDamage, as Correct chooses its corrections by them.
        /// </summary>
        public bool IsCrit;
        public bool IsBack;
        public bool IsArmorDown;
    }
}
