namespace MORV.SceneExt;

/// <summary>Holds if certain fighters are alive, dead, hurt or in a place.</summary>
[ChapterKind(ChapterConditionType.Entity)]
public sealed class ChapterCondition_Entity() : ChapterConditionBase(ChapterConditionType.Entity)
{
    private const int All = -1;

    private static readonly ChapterKeys keys = new ChapterKeys<ChapterCondition_Entity>(BaseKeys)
    {
        { "protoId", "唯一ID（暂不用）", static condition => ref condition.protoId },
        { "groupID", "怪的分组id（分组，节点id）", static condition => ref condition.groupID, typeof(ChapterNode) },
        { "loopCount", "怪的分组循环次数（分组）", static condition => ref condition.loopCount },
        { "entityType", ChapterUtils.EntityTypeTip, static condition => ref condition.entityType },
        { "campMask", ChapterUtils.CampTip, static condition => ref condition.campMask, typeof(EntityCampMask) },
        { "powerMask", ChapterUtils.PowerTip, static condition => ref condition.powerMask, typeof(EntityPowerMask) },
        { "num", ChapterUtils.NumTip, static condition => ref condition.num },
        {
            "necessityDatas", "(必要数据变化)", static condition => ref condition.necessityDatas,
            static _ => new ChapterCondition_Entity_DataBase()
        },
        {
            "sufficiencyDatas", "(可选数据变化)", static condition => ref condition.sufficiencyDatas,
            static _ => new ChapterCondition_Entity_DataBase()
        },
    };

    /// <summary>
    /// The number of one monster, from the trigger that sent it; 0 for all entities that the other keys describe.
    /// </summary>
    public int protoId;

    /// <summary>The node that sent the entities; 0 for all. With a node, at least one entity must exist.</summary>
    public int groupID;

    /// <summary>The first loop whose entities count; -1 for all.</summary>
    public int loopCount = ChapterUtils.AnyLoop;

    public EntityType entityType = EntityType.Role;
    public int campMask = EntityCampMask.All;
    public int powerMask = EntityPowerMask.All;

    /// <summary>How many of `necessityDatas` must hold; -1 for all of them, and for all entities.</summary>
    public int num = All;

    public List<ChapterCondition_Entity_DataBase> necessityDatas = [];
    public List<ChapterCondition_Entity_DataBase> sufficiencyDatas = [];

    private readonly List<BornEntity> m_EntityList = [];

    protected override ChapterKeys Keys => keys;

    internal override int Weight => protoId;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        if (protoId == 0) fields.Need("entityType", "campMask", "powerMask", "num");
    }

    public override bool JudgeChapterCondition(int loop)
    {
        if (ScenesManager.Instance.currentScene is not { } scene) return false;
        if (!ChapterUtils.Find(m_EntityList, scene, protoId, entityType, campMask, powerMask, groupID, loopCount)) return false;
        if (groupID > 0 && m_EntityList.Count == 0) return false;
        return HoldsNecessities(scene) && HoldsSufficiency(scene);
    }

    private bool HoldsNecessities(SceneBase scene)
    {
        var held = 0;
        foreach (var target in m_EntityList)
        {
            foreach (var item in necessityDatas)
            {
                if (item.Holds(scene, target)) held++;
                else if (num == All) return false;
            }
        }
        return num == All || held >= num;
    }

    private bool HoldsSufficiency(SceneBase scene)
    {
        if (sufficiencyDatas.Count == 0 || m_EntityList.Count == 0) return true;
        foreach (var target in m_EntityList)
        {
            foreach (var item in sufficiencyDatas)
                if (item.Holds(scene, target)) return true;
        }
        return false;
    }
}
