/*
 * Tests one fighter against one state. `ChapterCondition_Entity` keeps lists of these items and
 * calls `Holds` for the entities it has found. `changeType` picks the test and, through the
 * predicates in the key list, also decides which other keys are visited and explained.
 */
using System.Globalization;

namespace MORV.SceneExt;

/// <summary>A state that a fighter must be in.</summary>
public sealed class ChapterCondition_Entity_DataBase : ChapterObject
{
    /// <summary>
    /// `changeType` must stay first: keys are visited in this order, and the predicates of the
    /// later ones read it.
    /// </summary>
    private static readonly ChapterKeys keys = new ChapterKeys<ChapterCondition_Entity_DataBase>
    {
        { "changeType", "变化类型 生存 0; 死亡 1; 血量 2", static item => ref item.changeType },
        { "hpCompareType", "比较类型 等于 0; 大于 1; 大于等于 2; 小于 3; 小于等于 4", static item => ref item.hpCompareType, IsOfHp },
        { "hpReferenceType", "参考类型 具体值 0; 百分比 1", static item => ref item.hpReferenceType, IsOfHp },
        { "hpValue", "具体对比值", static item => ref item.hpValue, IsOfHp },
        {
            "positionList", "位移列表", static item => ref item.positionList,
            static item => item.changeType == ChapterConditionEntityChangeType.Displacement
        },
    };

    public ChapterConditionEntityChangeType changeType = ChapterConditionEntityChangeType.Dead;
    public ChapterConditionEntityCompareType hpCompareType;
    public ChapterConditionEntityReferenceType hpReferenceType;
    /// <summary>
    /// Hit points with `Absolute`, a percentage of `MaxHp` with `Percent`.
    /// </summary>
    public int hpValue;

    /// <summary>The number of one of the map's `movePosList`.</summary>
    public string positionList = "";

    protected override ChapterKeys Keys => keys;

    /// <summary>
    /// Apart from `Dead`, each state needs a living fighter, so a dead one fails an `Hp` comparison
    /// even against 0.
    /// </summary>
    internal bool Holds(SceneBase scene, in BornEntity target) => changeType switch
    {
        ChapterConditionEntityChangeType.Alive => target.IsAlive,
        ChapterConditionEntityChangeType.Dead => !target.IsAlive,
        ChapterConditionEntityChangeType.Hp =>
            target.IsAlive && ChapterUtils.Compare(hpCompareType, hpValue, HpOf(target.Entity)),
        ChapterConditionEntityChangeType.Displacement => target.IsAlive && StandsThere(scene, target.Entity),
        _ => false,
    };

    private int HpOf(EntityBase entity) =>
        hpReferenceType == ChapterConditionEntityReferenceType.Percent
            ? ChapterUtils.PercentOf(entity.Hp, entity.MaxHp)
            : entity.Hp;

    /// <summary>
    /// Numbers count from 1, so "3" means `places[2]`. Text that isn't a number, a missing list, 0
    /// or a number past the end gives false, and the range check has to come before the indexing.
    /// </summary>
    private bool StandsThere(SceneBase scene, EntityBase entity) =>
        int.TryParse(positionList, CultureInfo.InvariantCulture, out var number)
        && scene.areaRoot?.movePosList is { } places && number > 0 && number <= places.Count
        && places[number - 1].HoldsWithin(entity.position);

    private static bool IsOfHp(ChapterCondition_Entity_DataBase item) => item.changeType == ChapterConditionEntityChangeType.Hp;
}
