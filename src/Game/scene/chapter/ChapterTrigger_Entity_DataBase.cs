/*
 * Describes one change to an entity's life or armor and carries it out. ChapterTrigger_Entity
 * calls Apply for each entity it found, with all of its necessary changes and with one drawn from
 * the optional ones. Apply picks the value by changeType, and AmountFor turns the configured
 * number into the difference that the entity's setters are given.
 */
namespace MORV.SceneExt;

/// <summary>A change that happens to a fighter.</summary>
public sealed class ChapterTrigger_Entity_DataBase : ChapterObject
{
    private static readonly ChapterKeys keys = new ChapterKeys<ChapterTrigger_Entity_DataBase>
    {
        { "changeType", "变化类型 死亡 0; 血量 1; 护甲 2; Buff 3", static change => ref change.changeType },
        { "referenceType", "参考类型 具体值 0; 百分比 1", static change => ref change.referenceType, IsOfValue },
        { "compareType", "比较类型 等于 0; 大于 1; 大于等于 2; 小于 3; 小于等于 4", static change => ref change.compareType, IsOfValue },
        { "compareValue", "具体对比值", static change => ref change.compareValue, IsOfValue },
        { "buffId", "buff的id", static change => ref change.buffId, typeof(ConfigSerDataSkillBuff), IsOfBuff },
        { "buffRate", "buff的等级", static change => ref change.buffRate, IsOfBuff },
        {
            "positionList", "位移列表", static change => ref change.positionList,
            static change => change.changeType == ChapterTriggerEntityChangeType.Displacement
        },
    };

    public ChapterTriggerEntityChangeType changeType;
    public ChapterTriggerEntityReferenceType referenceType;
    public ChapterTriggerEntityCompareType compareType;
    public int compareValue;
    public int buffId;
    public int buffRate;
    public string positionList = "";

    protected override ChapterKeys Keys => keys;

    /// <summary>Applies the change, unless the entity is dead.</summary>
    internal void Apply(in BornEntity target)
    {
        // The search also returns dead entities, and an earlier change of the same trigger may
        // have killed this one.
        if (!target.IsAlive) return;
        var entity = target.Entity;
        switch (changeType)
        {
            case ChapterTriggerEntityChangeType.Kill:
                // A loss of the full maximum is enough whatever life is left.
                entity.SetHp(-entity.MaxHp, isMakeDead: true);
                break;
            case ChapterTriggerEntityChangeType.Hp:
                entity.SetHp(AmountFor(entity.Hp, entity.MaxHp), isMakeDead: true);
                break;
            case ChapterTriggerEntityChangeType.Armor:
                entity.SetArmor(AmountFor(entity.Armor, entity.MaxArmor));
                break;
        }
    }

    /// <summary>The difference between the present value and the wanted one.</summary>
    private int AmountFor(int value, int maximum)
    {
        var isPercent = referenceType == ChapterTriggerEntityReferenceType.Percent;
        var wanted = (long)compareValue;
        // Every type but Add names a value to reach, so the present one is taken off first. With
        // 300 of 1000 and 50 percent wanted, 50 - 30 leaves 20 percent, which becomes 200; Add
        // keeps the 50, which becomes 500.
        if (compareType != ChapterTriggerEntityCompareType.Add)
            wanted -= isPercent ? ChapterUtils.PercentOf(value, maximum) : value;
        // The product is computed as a long because percent times maximum can exceed an int, and
        // clamping keeps the cast from wrapping round.
        return (int)Math.Clamp(isPercent ? wanted * maximum / 100 : wanted, int.MinValue, int.MaxValue);
    }

    private static bool IsOfValue(ChapterTrigger_Entity_DataBase change) =>
        change.changeType is ChapterTriggerEntityChangeType.Hp or ChapterTriggerEntityChangeType.Armor;

    private static bool IsOfBuff(ChapterTrigger_Entity_DataBase change) =>
        change.changeType == ChapterTriggerEntityChangeType.Buff;
}
