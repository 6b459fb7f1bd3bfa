/*
 * Holds a tree of conditions that is read from JSON and evaluated against a skill's controller.
 * `Make` picks the class by the type name, then `VisitFields` fills it; a set passes `Make` on for
 * its two children, so trees can nest. `Eval` runs down the tree: sets combine the results of
 * their children, and the leaves compare values through the `EvalOp` extensions.
 */
namespace MORV.EntityExt;

/// <summary>
/// The condition for a part of a timeline: comparisons of the caster's attributes, joined by "and", "or" and "not".
/// </summary>
public abstract class ConditionItem : IJsonRecord
{
    /// <summary>
    /// These three texts are part of the JSON format; changing one makes existing timelines
    /// unreadable.
    /// </summary>
    public const string TYPE_NAME = "__TYPE_NAME__";
    public const string SET_TYPE_NAME = "ConditionSet";
    public const string PARAMS_TYPE_NAME = "ConditionParams";

    /// <summary>Null for a text of an unknown type.</summary>
    public static ConditionItem? Create(JsonNode json)
    {
        var item = Make(JsonFields.Reading(json));
        // `Make` has read only the type; the other fields are filled here.
        item?.FromJsonNode(json);
        return item;
    }

    internal static ConditionItem? Make(JsonFields fields)
    {
        var type = "";
        fields.Value(TYPE_NAME, ref type, typeof(ConditionItem));
        return type switch
        {
            SET_TYPE_NAME => new ConditionSet(),
            PARAMS_TYPE_NAME => new ConditionParams(),
            _ => null,
        };
    }

    public abstract bool Eval(SkillCtrl ctrl);

    public abstract void VisitFields(JsonFields fields);
}

public sealed class ConditionSet : ConditionItem
{
    public SKILL_LOGIC_CONDITION_OP LogicOp;
    public ConditionItem? LValue;
    public ConditionItem? RValue;

    /// <summary>
    /// A missing child counts as false, so Not without a left child is true. Both children are
    /// evaluated before the operator is applied, even if the first already decides.
    /// </summary>
    public override bool Eval(SkillCtrl ctrl) => LogicOp.EvalOp(LValue?.Eval(ctrl) ?? false, RValue?.Eval(ctrl) ?? false);

    public override void VisitFields(JsonFields fields)
    {
        var type = SET_TYPE_NAME;
        fields.Value(TYPE_NAME, ref type);
        fields.Value("LogicOp", ref LogicOp);
        fields.Record("LValue", ref LValue, Make);
        // Not uses only the left side. `LogicOp` has to be visited before this line, because its
        // value decides whether the right side is a field at all.
        if (LogicOp != SKILL_LOGIC_CONDITION_OP.Not) fields.Record("RValue", ref RValue, Make);
    }
}

public sealed class ConditionParams : ConditionItem
{
    public SKILL_EVENT_CONDITION_TYPE Type;
    public SKILL_EXEC_CONDITION_OP Op;

    /// <summary>The attribute, and for a complex one its sub-id.</summary>
    public int Key1;
    public int Key2;
    public int Value;
    public bool IsNot;

    /// <summary>
    /// The inequality flips the result when `IsNot` is set. That includes types that hold by
    /// default: with `IsNot` they are false.
    /// </summary>
    public override bool Eval(SkillCtrl ctrl) => Holds(ctrl) != IsNot;

    public override void VisitFields(JsonFields fields)
    {
        var type = PARAMS_TYPE_NAME;
        fields.Value(TYPE_NAME, ref type);
        fields.Value("Type", ref Type);
        // The fields depend on `Type`, so it is visited first. Only attributes have keys; the
        // counter of repeated use needs just the operator and value.
        if (Type == SKILL_EVENT_CONDITION_TYPE.Attr)
        {
            fields.Value("Key1", ref Key1, typeof(FightAttrId));
            fields.Value("Key2", ref Key2);
        }
        if (Type is SKILL_EVENT_CONDITION_TYPE.Attr or SKILL_EVENT_CONDITION_TYPE.UseAgain)
        {
            fields.Value("Op", ref Op);
            fields.Value("Value", ref Value);
        }
        fields.Value("IsNot", ref IsNot);
    }

    /// <summary>
    /// Without an entity, TiredOver is false, since a comparison with null is false. Attributes of
    /// neither structure, and types without a case, count as true.
    /// </summary>
    private bool Holds(SkillCtrl ctrl) => Type switch
    {
        SKILL_EVENT_CONDITION_TYPE.TiredOver => ctrl.Entity?.Charactor.mStateTiredOver > 0,
        SKILL_EVENT_CONDITION_TYPE.UseAgain => Op.EvalOp(ctrl.AgainCounter, Value),
        SKILL_EVENT_CONDITION_TYPE.Attr => FightAttr.GetStructType(Key1) switch
        {
            FightAttr.AttrStructType.Simple => Op.EvalOp(ctrl.Entity.GetAttrValue(Key1), Value),
            FightAttr.AttrStructType.Complex => Op.EvalOp(ctrl.Entity.GetAttrValue(Key1, Key2), Value),
            _ => true,
        },
        SKILL_EVENT_CONDITION_TYPE.False => false,
        _ => true,
    };
}

public static class SKILL_EXEC_CONDITION_OP_EXTENTION
{
    /// <summary>
    /// An operator without a case, such as None, lets the condition pass. With Less, 2 and 3 give
    /// true, 3 and 3 false.
    /// </summary>
    public static bool EvalOp(this SKILL_EXEC_CONDITION_OP op, int lValue, int rValue) => op switch
    {
        SKILL_EXEC_CONDITION_OP.Equal => lValue == rValue,
        SKILL_EXEC_CONDITION_OP.NotEqual => lValue != rValue,
        SKILL_EXEC_CONDITION_OP.Greater => lValue > rValue,
        SKILL_EXEC_CONDITION_OP.GreaterEqual => lValue >= rValue,
        SKILL_EXEC_CONDITION_OP.Less => lValue < rValue,
        SKILL_EXEC_CONDITION_OP.LessEqual => lValue <= rValue,
        _ => true,
    };

    /// <summary>
    /// Unlike the numeric comparison, an operator without a case gives false.
    /// </summary>
    public static bool EvalOp(this SKILL_LOGIC_CONDITION_OP op, bool lValue, bool rValue) => op switch
    {
        SKILL_LOGIC_CONDITION_OP.And => lValue && rValue,
        SKILL_LOGIC_CONDITION_OP.Or => lValue || rValue,
        SKILL_LOGIC_CONDITION_OP.Not => !lValue,
        _ => false,
    };
}

public static class SKILL_EVENT_CONDITION_TYPE_EXTENTION
{
    /// <summary>
    /// Only TiredOver can fail here, and only for it is the entity read.
    /// </summary>
    public static bool EvalType(this SKILL_EVENT_CONDITION_TYPE type, EntityBase entity, ConfSkillLevel? skillConf) =>
        type != SKILL_EVENT_CONDITION_TYPE.TiredOver || entity.Charactor.mStateTiredOver > 0;
}
