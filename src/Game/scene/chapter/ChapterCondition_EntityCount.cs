/*
 * Counts the living among the enemies that `ChapterUtils.Find` collects, from one node or from
 * all, and compares the result with `count`. The current loop is ignored.
 */
namespace MORV.SceneExt;

/// <summary>Holds if fewer enemies than a number are alive.</summary>
[ChapterKind(ChapterConditionType.EntityCount)]
public sealed class ChapterCondition_EntityCount() : ChapterConditionBase(ChapterConditionType.EntityCount)
{
    private static readonly ChapterKeys keys = new ChapterKeys<ChapterCondition_EntityCount>(BaseKeys)
    {
        { "count", "节点怪物总数", static condition => ref condition.count },
        { "groupID", "分组id", static condition => ref condition.groupID, typeof(ChapterNode) },
    };

    private readonly List<BornEntity> _enemies = [];

    public int count;

    /// <summary>The node that sent the enemies; 0 for all enemies.</summary>
    public int groupID;

    protected override ChapterKeys Keys => keys;

    /// <summary>
    /// Among conditions of this type, the larger count is written first.
    /// </summary>
    internal override int Weight => count;

    public override bool JudgeChapterCondition(int loop)
    {
        // Outside a fight the number of living enemies is taken as 0, so any positive `count`
        // holds.
        if (ScenesManager.Instance.currentScene is not SceneFight fight) return count > 0;
        ChapterUtils.Find(
            _enemies, fight, EntityType.All, EntityCampMask.Enemy, EntityPowerMask.All, groupID, ChapterUtils.AnyLoop);
        var living = 0;
        foreach (var enemy in _enemies)
            if (enemy.IsAlive) living++;
        // Strictly fewer: with a `count` of 3, two living enemies are enough and three are not.
        return living < count;
    }
}
