namespace MORV.EntityExt;

/// <summary>The formulas that a hit triggers: their targets, and when they run.</summary>
public static partial class ComputePipeline
{
    /// <summary>The formulas by their trigger, each list in the table's order.</summary>
    private static readonly FightFormula[][] ByTrigger = [[], [], [], [], [], [], [], []];
    private static readonly List<EntityBase> Units = [];

    public static void ComputeCommonAttack(ComputeContext context, List<EntityBase> defs) =>
        Run(FormulaConst.Trigger_Attack, context, null, defs, context.CommonResults, null);

    public static void ComputeCommonDefend(ComputeContext context, DamageResult def, List<EntityBase> defs) =>
        Run(FormulaConst.Trigger_Defend, context, def, defs, context.CommonResults, null);

    /// <summary>The results of these formulas stay with the buff.</summary>
    public static void ComputeCommonBuffer(ComputeContext context, BufferResult buffer)
    {
        GlobalGetter.SetContext(context, buffer.Target, buffer);
        foreach (var formula in ByTrigger[FormulaConst.Trigger_Buffer])
        {
            if (formula.Happens(GlobalGetter, out var odd))
                (buffer.FormulaResults ??= []).Add(formula.Compute(GlobalGetter, odd, isLimited: true));
        }
    }

    /// <summary>Runs once for the whole hit, if any of its damage is a crit, or breaks armor.</summary>
    internal static void ComputeCommonDamageType(ComputeContext context, List<EntityBase> defs,
        int trigger, CommonDamageSlot slot)
    {
        var flag = trigger == FormulaConst.Trigger_Crit ? FormulaConst.Damage_Flag_Crit : FormulaConst.Damage_Flag_Armor;
        foreach (var result in context.DamageResults)
        {
            if (!result.Has(flag)) continue;
            Run(trigger, context, null, defs, context.CommonDamageResults, slot);
            return;
        }
    }

    internal static void ComputeCommonBeDamageType(ComputeContext context, DamageResult def, List<EntityBase> defs, int trigger,
        CommonDamageSlot slot)
    {
        var flag = trigger == FormulaConst.Trigger_BeCrit ? FormulaConst.Damage_Flag_Crit : FormulaConst.Damage_Flag_Armor;
        if (def.Has(flag)) Run(trigger, context, def, defs, context.CommonDamageResults, slot);
    }

    /// <summary>Finds the entities that a formula of the attacker affects; false if there are none.</summary>
    public static bool GetAttackSettleUnits(int unitType, ComputeContext context, List<EntityBase> defs, List<EntityBase> result)
    {
        switch (unitType)
        {
            case FormulaConst.Settle_U_Self or FormulaConst.Settle_U_Attacker:
                result.Add(context.Attacker);
                return true;
            case FormulaConst.Settle_U_Defender or FormulaConst.Settle_U_Target:
                foreach (var damage in context.DamageResults) result.Add(damage.Target);
                return context.DamageResults.Count > 0;
            default:
                return GetFriends(unitType, context.Attacker, defs, result);
        }
    }

    /// <summary>Finds the entities that a formula of one of the targets affects; false if there are none.</summary>
    public static bool GetDefendSettleUnits(int unitType, ComputeContext context, DamageResult def,
        List<EntityBase> defs, List<EntityBase> result)
    {
        switch (unitType)
        {
            case FormulaConst.Settle_U_Self or FormulaConst.Settle_U_Defender or FormulaConst.Settle_U_Target:
                result.Add(def.Target);
                return true;
            case FormulaConst.Settle_U_Attacker:
                result.Add(context.Attacker);
                return true;
            default:
                return GetFriends(unitType, def.Target, defs, result);
        }
    }

    public static bool GetUnitCamp(EntityBase entity, int campMask, List<EntityBase> inList, List<EntityBase> outList)
    {
        var before = outList.Count;
        foreach (var other in inList)
            if (IsTarget(entity, other, campMask, EntityPowerMask.All)) outList.Add(other);
        return outList.Count > before;
    }

    /// <summary>Finds the entity with the lowest HP; of equal ones the first.</summary>
    public static bool GetUnitMinHP(EntityBase entity, int campMask, List<EntityBase> inList, List<EntityBase> outList)
    {
        EntityBase? weakest = null;
        foreach (var other in inList)
        {
            if (IsTarget(entity, other, campMask, EntityPowerMask.All) && (weakest is null || other.Hp < weakest.Hp))
                weakest = other;
        }
        if (weakest is not null) outList.Add(weakest);
        return weakest is not null;
    }

    private static bool GetFriends(int unitType, EntityBase entity, List<EntityBase> defs, List<EntityBase> result) =>
        unitType switch
        {
            FormulaConst.Settle_U_Friend => GetUnitCamp(entity, EntityCampMask.Friend, defs, result),
            FormulaConst.Settle_U_FriendMinHP => GetUnitMinHP(entity, EntityCampMask.Self | EntityCampMask.Friend, defs, result),
            _ => false,
        };

    /// <param name="def">The target whose formulas run; null for the attacker's.</param>
    /// <param name="slot">Collects changes that last only for the hit; null for lasting ones.</param>
    private static void Run(int trigger, ComputeContext context, DamageResult? def, List<EntityBase> defs,
        List<CommonResult> results, CommonDamageSlot? slot)
    {
        foreach (var formula in ByTrigger[trigger])
        {
            Units.Clear();
            var unitType = formula.FormulaConf.Unit;
            if (def is null) GetAttackSettleUnits(unitType, context, defs, Units);
            else GetDefendSettleUnits(unitType, context, def, defs, Units);
            foreach (var unit in Units)
            {
                // In a target's formulas the word "def" means that target, whichever entity they affect.
                GlobalGetter.SetContext(context, def is not null && slot is null ? def.Target : unit, null);
                if (!formula.Happens(GlobalGetter, out var odd)) continue;
                var isLimited = slot is null || !slot.ProcessDeferLimit(unit, formula);
                var result = ComputeContext.Add(results, unit);
                (result.Trigger, result.Result) = (context.Attacker, formula.Compute(GlobalGetter, odd, isLimited));
            }
        }
    }
}
