namespace MORV.EntityExt;

/// <summary>
/// The changes by formulas that hold only while life steal, rebound and the like of a hit are computed. They are taken back when
/// the slot closes, also after an error; all other results are added to the hit's lasting ones.
/// </summary>
internal sealed class CommonDamageSlot
{
    private static readonly Stack<CommonDamageSlot> Free = [];
    private static readonly int[] sAttrs = new int[2];

    private readonly List<CommonResult> results = [];
    private ComputeContext context = null!;
    private List<CommonResult> OldResult = null!;
    private (ILimit?, ILimit?, ILimit?) oldLimits;

    /// <summary>How many of the results are applied now.</summary>
    private int applied;

    public static CommonDamageSlot Open(ComputeContext context)
    {
        var slot = Free.TryPop(out var used) ? used : new CommonDamageSlot();
        (slot.context, slot.OldResult, slot.applied) = (context, context.CommonDamageResults, 0);
        slot.oldLimits = (context.LimitSuck, context.LimitRebound, context.LimitReflect);
        context.CommonDamageResults = slot.results;
        return slot;
    }

    /// <summary>
    /// For changes of life steal, rebound and reflection, the formula's limit applies to the HP that result from them. True if
    /// the limit has to wait for these.
    /// </summary>
    public bool ProcessDeferLimit(EntityBase def, FightFormula formula)
    {
        switch ((FightAttrId)formula.FormulaConf.AttributeId)
        {
            case FightAttrId.SuckBloodPro or FightAttrId.SuckBloodValue:
                context.LimitSuck = formula;
                return true;
            case FightAttrId.ReboundPro or FightAttrId.ReboundValue:
                context.LimitRebound = formula;
                return true;
            case FightAttrId.ReflectPro or FightAttrId.ReflectValue:
            case FightAttrId.GodReflectPro or FightAttrId.GodReflectValue when def.Charactor.mStateTianShenShouHu != 0:
                context.LimitReflect = formula;
                return true;
            default:
                return false;
        }
    }

    public void Begin()
    {
        foreach (var result in results)
            if (!IsTemporary(result)) context.CommonResults.Add(result);
        results.RemoveAll(static result => !IsTemporary(result));
        while (applied < results.Count) Apply(results[applied++]);
    }

    public void Close()
    {
        while (applied > 0) TakeBack(results[--applied]);
        ComputeContext.GiveBack(results);
        context.CommonDamageResults = OldResult;
        (context.LimitSuck, context.LimitRebound, context.LimitReflect) = oldLimits;
        (context, OldResult, oldLimits) = (null!, null!, default);
        Free.Push(this);
    }

    private static bool IsTemporary(CommonResult result) => result.Result.Config.Mode == FormulaConst.Settle_Temporary;

    private static void Apply(CommonResult result)
    {
        var (row, effect) = (result.Result.Config, result.Result.Effect);
        if (row.Operation != FormulaConst.Settle_Op_Equ)
        {
            result.Target.IncreaseAttrValue(row.AttributeId, SignOf(row) * effect);
            return;
        }
        result.OldValue = StoredValue(result.Target, row.AttributeId);
        Set(result.Target, row.AttributeId, effect);
    }

    private static void TakeBack(CommonResult result)
    {
        var row = result.Result.Config;
        if (row.Operation == FormulaConst.Settle_Op_Equ) Set(result.Target, row.AttributeId, result.OldValue);
        else result.Target.IncreaseAttrValue(row.AttributeId, -SignOf(row) * result.Result.Effect);
    }

    private static int SignOf(ConfigSerDataFightFormula row) => row.Operation switch
    {
        FormulaConst.Settle_Op_Add => 1,
        FormulaConst.Settle_Op_Sub => -1,
        _ => 0,
    };

    /// <summary>The value without the attribute that scales it, since exactly this value is restored.</summary>
    private static int StoredValue(EntityBase entity, int attrId) => (FightAttrId)attrId switch
    {
        FightAttrId.CurrentHP => entity.Hp,
        FightAttrId.CurrentMagic => entity.Mp,
        FightAttrId.CurrentUnhit => entity.Armor,
        // Both attributes of speed change the speed in the fight.
        FightAttrId.MovingSpeedSafe or FightAttrId.MovingSpeedFight => entity.Charactor.mData?.MoveSpeed ?? 0,
        _ => entity.Charactor.mData?.Attr.GetSimple(attrId) ?? 0,
    };

    private static void Set(EntityBase entity, int attrId, int value)
    {
        // Slowing buffs may have left a speed below 0, which `SetAttrValue` would raise to 0.
        if ((FightAttrId)attrId is FightAttrId.MovingSpeedSafe or FightAttrId.MovingSpeedFight)
        {
            entity.MoveSpeed = value;
            return;
        }
        (sAttrs[0], sAttrs[1]) = (attrId, value);
        entity.SetAttrValue(sAttrs);
    }
}
