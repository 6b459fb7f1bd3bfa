namespace MORV.EntityExt;

/// <summary>
/// What formulas change only while the special damage of a hit is worked out. It begins with the slot and is taken back when the slot
/// closes, whatever happened between; all other results go to those that stay.
/// </summary>
internal sealed class CommonDamageSlot
{
    private static readonly Stack<CommonDamageSlot> Free = [];
    private static readonly int[] sAttrs = new int[2];

    private readonly List<CommonResult> results = [];
    private ComputeContext context = null!;
    private List<CommonResult> OldResult = null!;
    private (ILimit?, ILimit?, ILimit?) oldLimits;

    /// <summary>How many changes hold now.</summary>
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
    /// A change of life steal, rebound or reflection is limited by what it leads to: true when the formula's limit waits for that.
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

    /// <summary>Without the attribute that scales it, since it is put back as it was.</summary>
    private static int StoredValue(EntityBase entity, int attrId) => (FightAttrId)attrId switch
    {
        FightAttrId.CurrentHP => entity.Hp,
        FightAttrId.CurrentMagic => entity.Mp,
        FightAttrId.CurrentUnhit => entity.Armor,
        // Either speed sets that of a fight.
        FightAttrId.MovingSpeedSafe or FightAttrId.MovingSpeedFight => entity.Charactor.mData?.MoveSpeed ?? 0,
        _ => entity.Charactor.mData?.Attr.GetSimple(attrId) ?? 0,
    };

    private static void Set(EntityBase entity, int attrId, int value)
    {
        // Slows may have left less than nothing, which a list of attributes can't say.
        if ((FightAttrId)attrId is FightAttrId.MovingSpeedSafe or FightAttrId.MovingSpeedFight)
        {
            entity.MoveSpeed = value;
            return;
        }
        (sAttrs[0], sAttrs[1]) = (attrId, value);
        entity.SetAttrValue(sAttrs);
    }
}
