namespace MORV.EntityExt;

/// <summary>The damage of one blow to one target. The order of the steps and where they round must match the server's.</summary>
public static partial class ComputePipeline
{
    private const int LevelsThatCount = 10;

    /// <summary>Works out what the blow does to a target, and adds it to the results.</summary>
    public static void ComputeDamage(ComputeContext context, EntityBase def)
    {
        var result = context.AddDamageResult(def);
        var blow = new Blow(context, def);
        result.Armor = ArmorDamage(blow);
        var (armor, isProtected) = (def.Armor, def.IsFreeUnhit);
        result.FirstBreakArmor = !isProtected && def.MaxArmor >= 1 && armor >= 1 && armor - result.Armor < 1;
        blow.IsArmorDown = armor < 1 || (!isProtected && armor - result.Armor < 1);
        blow.IsBack = IsBackHit(context, def);
        blow.IsCrit = FightMath.Happens(CritOf(blow));
        if (blow.IsBack) result.TypeFlags |= FormulaConst.Damage_Flag_Back;
        if (blow.IsCrit) result.TypeFlags |= FormulaConst.Damage_Flag_Crit;
        if (result.FirstBreakArmor) result.TypeFlags |= FormulaConst.Damage_Flag_Armor;

        var formula = (ComputeType)context.DamageFormula;
        result.Final = formula switch
        {
            ComputeType.Normal => NormalDamage(blow, result),
            ComputeType.Ratio1 => FightMath.Share(def.MaxHp, context.DamageArg!.FormulaArg1),
            ComputeType.Ratio2 => FightMath.Share(def.Hp, context.DamageArg!.FormulaArg1),
            ComputeType.Liquidation => ClearingDamage(blow, result),
            _ => throw new ArgumentException($"Formula({context.Skill.ID}, {context.Skill.Level}): {(int)formula}"),
        };
        result.Final = Math.Max(1, FightMath.Scaled(result.Final, blow.Atk.DmgAddxSkill));
        AddSource(blow, result);
        if (formula == ComputeType.Normal) AddDoubleHit(blow, result);
        if (ComputeConfigs.PVPBalance_I_GlobalEffectRatio is not 0 and var balance) result.Final = FightMath.Scaled(result.Final, balance);
    }

    /// <summary>Whether a blow comes from behind.</summary>
    public static bool IsBackHit(ComputeContext context, EntityBase def)
    {
        var (atk, own) = (AttrOf(context.Attacker), AttrOf(def));
        var ratio = Math.Max(0, atk.BackHitAnglePro - own.UnBackHitAnglePro + Constants.UnitOfPercent) / Constants.UnitOfPercent;
        return (def.position - context.Position).AngleOnXZ(def.forward) < (atk.BackHitAngleValue - own.UnBackHitAngleValue) * ratio;
    }

    /// <summary>The sum of an attribute over those of its buffs that somebody has.</summary>
    public static int GetBuffCorrect(EntityBase buffOwner, EntityBase attrOwner, FightAttrId id)
    {
        var sum = 0;
        if (AttrOf(attrOwner).GetComplex((int)id) is not { } values) return sum;
        foreach (var (buffId, value) in values)
            if (buffOwner.HasBuffId(buffId)) sum += value;
        return sum;
    }

    /// <summary>What heroes and pets have learnt in training.</summary>
    public static int GetTrainAttackAdd(FightAttr atkAttr, EntityBase atk, bool isPvP) =>
        FightHelper.IsPlayerOrRole(atk) ? isPvP ? atkAttr.PvpRoleAdd : atkAttr.PveRoleAdd
        : FightHelper.IsPet(atk) ? isPvP ? atkAttr.PvpPetAdd : atkAttr.PvePetAdd : 0;

    public static int GetTrainDefendRed(FightAttr defAttr, EntityBase def, bool isPvP) =>
        FightHelper.IsPlayerOrRole(def) ? isPvP ? defAttr.PvpRoleRed : defAttr.PveRoleRed
        : FightHelper.IsPet(def) ? isPvP ? defAttr.PvpPetRed : defAttr.PvePetRed : 0;

    private static FightAttr AttrOf(EntityBase entity) => entity.Charactor.mData?.Attr ?? NoAttributes;

    private static FightAttr BaseAttrOf(EntityBase entity) => entity.Charactor.mData?.BaseAttr ?? NoAttributes;

    private static int ArmorDamage(in Blow blow) => FightMath.Cut(
        ((blow.Atk.Hitx + blow.Context.Skill.DestroyArmor) / Constants.UnitOfPercent * blow.AtkBase.Hit + blow.Atk.Hit)
        * blow.Context.SkillBase.DestroyArmorFactor);

    private static int CritOf(in Blow blow) =>
        FightMath.Cut(Raised(blow.Atk.Crit, blow.AtkBase.Crit, blow.Atk.Critx))
        - FightMath.Cut(Raised(blow.Def.UnCrit, blow.DefBase.UnCrit, blow.Def.UnCritx));

    /// <summary>A value and so much of what its owner came with.</summary>
    private static float Raised(int value, int own, int ratio) => value + (float)own * ratio / Constants.UnitOfPercent;

    private static int NormalDamage(in Blow blow, DamageResult result)
    {
        var (atk, def) = (blow.Atk, blow.Def);
        result.Physics = Pierce(Raised(atk.PhyAtk, blow.AtkBase.PhyAtk, atk.PhyAtkx), Raised(def.PhyDef, blow.DefBase.PhyDef, def.PhyDefx),
            atk.UnPhyDefPro, atk.UnPhyDefValue, ComputeConfigs.Coefficient_Phy);
        result.Magic = Pierce(Raised(atk.MagAtk, blow.AtkBase.MagAtk, atk.MagAtkx), Raised(def.MagDef, blow.DefBase.MagDef, def.MagDefx),
            atk.UnMagDefPro, atk.UnMagDefValue, ComputeConfigs.Coefficient_Magic);
        var physics = result.Physics * ((atk.PhyDmgAddx - def.PhyDmgRedx) / Constants.UnitOfPercent + 1) + atk.PhyDmgAdd - def.PhyDmgRed;
        var magic = result.Magic * ((atk.MagDmgAddx - def.MagDmgRedx) / Constants.UnitOfPercent + 1) + atk.MagDmgAdd - def.MagDmgRed;
        var damage = FightMath.Cut(Math.Max(1, physics + magic));
        damage = ForLevels(damage, blow.Context.Attacker.Charactor.mLevel, blow.Target.Charactor.mLevel);
        damage = Correct(blow, damage);
        damage = Math.Max(1, FightMath.Cut(damage * RandomSource.Range(0.95f, 1.05f)));
        var isPvP = FightHelper.IsLocalPvP();
        var training = GetTrainAttackAdd(atk, blow.Context.Attacker, isPvP) - GetTrainDefendRed(def, blow.Target, isPvP);
        damage = Math.Max(1, damage + (int)MathF.Ceiling(damage * (training / Constants.UnitOfPercent)));
        return blow.Context.Attacker.Charactor.mStateTiredOver >= 1
            ? FightMath.Scaled(damage, atk.GetComplex(FightAttrId.TiredBurstSkillDmgAddPro, blow.Context.Skill.ID)) : damage;
    }

    /// <summary>What gets through a defence, and a share that always does.</summary>
    private static int Pierce(float attack, float defence, int ignoredRatio, int ignored, int coefficient)
    {
        var standing = Math.Max(0, defence * (1 - ignoredRatio / Constants.UnitOfPercent) - ignored);
        return FightMath.Cut(Math.Max(0, attack - standing) + FightMath.Cut(attack * coefficient / Constants.UnitOfPercent));
    }

    /// <summary>Whoever strikes somebody of a higher level does a little less.</summary>
    private static int ForLevels(int damage, int atkLevel, int defLevel)
    {
        if (atkLevel >= defLevel) return damage;
        var levels = Math.Min(LevelsThatCount, defLevel - atkLevel);
        return Math.Max(1, (int)(damage * (1 - 0.0025 * levels - 0.00025 * levels * levels)));
    }

    private static int ClearingDamage(in Blow blow, DamageResult result)
    {
        var (context, attacker) = (blow.Context, blow.Context.Attacker);
        if (context.ExtFinalClear < 1)
        {
            var most = context.Skill.GetMaxClearFixed()
                + FightMath.Cut((float)attacker.MaxHp * context.Skill.GetMaxClearValue() / Constants.UnitOfPercent);
            var taken = Math.Min(most, attacker.Charactor.mBeDamageClearing);
            context.ExtFinalClear = FightMath.Scaled(taken, blow.Atk.ClearTransferDmgAddPro) + blow.Atk.ClearTransferDmgAddValue;
        }
        result.TypeFlags |= FormulaConst.Damage_Flag_Clear;
        return FightMath.Cut((float)context.ExtFinalClear * context.DamageArg!.FormulaArg1 / Constants.UnitOfPercent);
    }

    /// <summary>Areas on the ground and bombs of poison have sums of their own.</summary>
    private static void AddSource(in Blow blow, DamageResult result)
    {
        var (context, skill) = (blow.Context, blow.Context.Skill.ID);
        switch (context.SourceType)
        {
            case DamageSourceType.SceneBuffEnter or DamageSourceType.SceneBuffTick or DamageSourceType.SceneBuffExit:
                var ratio = blow.Atk.GetComplex(FightAttrId.SkillSceneBuffInOutDmgPro, skill) / Constants.UnitOfPercent + 1;
                result.Final = Math.Max(1, FightMath.Cut(blow.Atk.GetComplex(FightAttrId.SkillSceneBuffInOutDmgValue, skill) + ratio * result.Final));
                break;
            case DamageSourceType.DuBao when context.ExtFinal >= 1:
                result.Final = context.ExtFinal;
                break;
        }
    }

    private static void AddDoubleHit(in Blow blow, DamageResult result)
    {
        var (atk, def) = (blow.Atk, blow.Def);
        if (!FightMath.Happens(atk.DouHurtOdd - def.UnDouHurtOdd)) return;
        var (ratio, value) = (Math.Max(0, atk.DouHurtPro - def.UnDouHurtPro), Math.Max(0, atk.DouHurtValue - def.UnDouHurtValue));
        if (ratio == 0 && value == 0) return;
        var extra = FightMath.Share(result.Final, ratio) + value;
        result.TypeFlags |= FormulaConst.Damage_Flag_Double;
        result.Final += extra;
        result.DoubleRatio = extra / (float)result.Final;
    }

    /// <summary>The two sides of a blow, read once.</summary>
    private struct Blow(ComputeContext context, EntityBase target)
    {
        public readonly ComputeContext Context = context;
        public readonly EntityBase Target = target;
        public readonly FightAttr Atk = AttrOf(context.Attacker);
        public readonly FightAttr AtkBase = BaseAttrOf(context.Attacker);
        public readonly FightAttr Def = AttrOf(target);
        public readonly FightAttr DefBase = BaseAttrOf(target);
        public bool IsCrit;
        public bool IsBack;
        public bool IsArmorDown;
    }
}
