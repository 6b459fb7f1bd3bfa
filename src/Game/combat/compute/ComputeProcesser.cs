/*
 * Takes a hit from its context to its applied results. Process either reports the hit or hands it
 * to ProcessLocal, which lends the skill's attributes to the attacker, computes damage and buffs,
 * then the formulas they trigger, takes the loan back and only then applies the results. The steps
 * pass their work on through lists and totals in the shared ComputeContext, so their order
 * matters. ComputeSpecial also sets the one GlobalGetter, which all computations share.
 */
namespace MORV.EntityExt;

/// <summary>
/// Computes hits, or reports them to the server. All results are computed before the first one is applied, since the result for
/// one target must not change that of the next.
/// </summary>
public static partial class ComputeProcesser
{
    public static ComputeContext CreateContext(EntityBase attacker, EntityBase? indirect, ConfSkillLevel levelConf,
        ConfSkillBase baseConf, int impactSection, Vector3 position, Vector3 forward, DamageSourceType type) =>
        ComputeContext.Create(attacker, indirect, levelConf, baseConf, impactSection, position, forward, type);

    public static void Process(ComputeContext context, List<EntityBase> defs)
    {
        if (RemoteProcesser.MaybeToServer(context)) RemoteProcesser.ProcessToServer(context, defs);
        else ProcessLocal(context, defs);
    }

    /// <summary>Computes a hit on this client, also in fights that the server runs.</summary>
    public static void ProcessLocal(ComputeContext context, List<EntityBase> defs)
    {
        // Outside a fight scene the hit is dropped without any result.
        if (ScenesManager.Instance.currSceneType != SceneType.Fight) return;
        // The skill's extra attributes count only while the hit is computed.
        var borrower = context.Attacker.Charactor.mData?.Attr;
        // Both calls get the attribute set held in the local, so the loan is taken back from where
        // it went even if mData is replaced meanwhile.
        PreProccess(context, borrower, 1);
        // A failure in a formula or hook must not leave the loan with the attacker. The exception
        // still reaches the caller, and no result is applied.
        try
        {
            ComputeNormal(context, defs);
            ComputeCommon(context, defs);
        }
        finally
        {
            PreProccess(context, borrower, -1);
        }
        // From here on the attacker's own attributes count again, for example when the tired value
        // is read.
        ProcessGod(context);
        ProcessDamageSettle(context);
        ProcessBuffer(context);
        ProcessCommonSettle(context);
        ProcessBeatFly(context);
    }

    /// <summary>
    /// The sign makes the two calls cancel out: a value of 200 is added and later taken away. For
    /// that both must find the same list, so the context's skill and section must not change in
    /// between.
    /// </summary>
    private static void PreProccess(ComputeContext context, FightAttr? attributes, int sign)
    {
        var (skill, section) = (context.Skill, context.ImpactSection);
        var lent = FightHelper.IsPvP() ? skill.GetExtAttributesPvP(section) : skill.GetExtAttributes(section);
        if (attributes is null || lent is null) return;
        foreach (var attribute in lent)
        {
            switch (FightAttr.GetStructType(attribute.Id))
            {
                case FightAttr.AttrStructType.Simple:
                    attributes.IncreaseSimple(attribute.Id, sign * attribute.Value);
                    break;
                case FightAttr.AttrStructType.Complex:
                    attributes.IncreaseComplex(attribute.Id, attribute.SubId, sign * attribute.Value);
                    break;
                default:
                    // An unknown ID is skipped and the rest still count. It is logged twice per
                    // hit, as both calls come here.
                    GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "[伤害计算] 预处理属性ID: {0} 不存在!!!", attribute.Id);
                    break;
            }
        }
    }

    private static void ComputeNormal(ComputeContext context, List<EntityBase> defs)
    {
        // Hooks can still change the list of targets here. A change during the loop below would
        // make the enumeration throw.
        CustomProcesser.Instance.ComputeDamageBefore(context, defs);
        foreach (var def in defs)
        {
            if (ComputePipeline.PreConditionDamage(context, def)) ComputePipeline.ComputeDamage(context, def);
            // Asked even if the target resisted the damage, since each buff has its own masks and
            // its own IgnoreGod.
            ComputePipeline.ComputeBuffer(context, def);
        }
        var aggro = context.Skill.AggroRate / Constants.UnitOfPercent;
        // Rounded up: a factor of 0.5 turns a damage of 5 into 3. It uses the damage before the
        // next hooks and before any transfer.
        foreach (var result in context.DamageResults) result.Aggro = (int)MathF.Ceiling(result.Final * aggro);
        CustomProcesser.Instance.ComputeDamageNormal(context, defs);
        // Keeps the average from dividing by 0. The last hooks run even without damage.
        if (context.DamageResults.Count > 0)
        {
            // Taken after the hooks but before a transfer can change Final: 10, 20 and 31 give 61,
            // and 61 / 3 = 20.33 goes to Cut.
            context.ExtFinal = 0;
            foreach (var result in context.DamageResults) context.ExtFinal += result.Final;
            context.ExtAverage = FightMath.Cut(context.ExtFinal / (float)context.DamageResults.Count);
            ComputeSpecial(context, defs);
        }
        CustomProcesser.Instance.ComputeDamageAfter(context, defs);
    }

    /// <summary>
    /// Computes life steal, rebound and the like, with the changes by formulas for crits and broken armor in force.
    /// </summary>
    private static void ComputeSpecial(ComputeContext context, List<EntityBase> defs)
    {
        // This slot spans all targets. The overload opens another for each target, which is closed
        // before this one.
        var slot = CommonDamageSlot.Open(context);
        try
        {
            ComputePipeline.ComputeCommonDamageType(context, defs, FormulaConst.Trigger_Crit, slot);
            ComputePipeline.ComputeCommonDamageType(context, defs, FormulaConst.Trigger_BArmor, slot);
            slot.Begin();
            foreach (var result in context.DamageResults) ComputeSpecial(context, result, defs);
        }
        finally
        {
            slot.Close();
        }
    }

    private static void ComputeSpecial(ComputeContext context, DamageResult result, List<EntityBase> defs)
    {
        // Closed before the next target's turn, so that what this target's formulas change doesn't
        // count for the others.
        var slot = CommonDamageSlot.Open(context);
        try
        {
            ComputePipeline.ComputeCommonBeDamageType(context, result, defs, FormulaConst.Trigger_BeCrit, slot);
            ComputePipeline.ComputeCommonBeDamageType(context, result, defs, FormulaConst.Trigger_BeBArmor, slot);
            slot.Begin();
            // Limits that had to wait are computed for this target.
            ComputePipeline.GlobalGetter.SetContext(context, result.Target, null);
            ComputePipeline.ComputeSuck(context, result);
            ComputePipeline.ComputeRebound(context, result);
            ComputePipeline.ComputeDamageReflect(context, result);
            // Comes last because it gets Final by reference and may change it; the three steps
            // above work with the damage before that.
            ComputePipeline.ComputeDamageTransfer(context, result.Target, ref result.Final);
        }
        finally
        {
            slot.Close();
        }
    }

    private static void ComputeCommon(ComputeContext context, List<EntityBase> defs)
    {
        // Runs once per hit, even without damage. The others run once per damage result and once
        // per buff given, so ComputeNormal must have filled both lists.
        ComputePipeline.ComputeCommonAttack(context, defs);
        foreach (var result in context.DamageResults) ComputePipeline.ComputeCommonDefend(context, result, defs);
        foreach (var result in context.BufferResults) ComputePipeline.ComputeCommonBuffer(context, result);
    }
}
