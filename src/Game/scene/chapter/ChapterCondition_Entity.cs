namespace MORV.SceneExt;

/// <summary>Certain fighters live, are dead, hurt or somewhere.</summary>
[ChapterKind(ChapterConditionType.Entity)]
public sealed class ChapterCondition_Entity() : ChapterConditionBase(ChapterConditionType.Entity)
{
    private const int All = -1;

    private static readonly ChapterKeys keys = new ChapterKeys<ChapterCondition_Entity>(BaseKeys)
    {
        { "protoId", "唯一ID（暂不用）", static condition => ref condition.protoId },
        { "groupID", "怪的分组id（分组，节点id）", static condition => ref condition.groupID },
        { "loopCount", "怪的分组循环次数（分组）", static condition => ref condition.loopCount },
        { "entityType", ChapterUtils.EntityTypeTip, static condition => ref condition.entityType },
        { "campMask", ChapterUtils.CampTip, static condition => ref condition.campMask },
        { "powerMask", ChapterUtils.PowerTip, static condition => ref condition.powerMask },
        { "num", ChapterUtils.NumTip, static condition => ref condition.num },
        { "necessityDatas", "(必要数据变化)", static condition => ref condition.necessityDatas, static _ => new ChapterCondition_Entity_DataBase() },
        { "sufficiencyDatas", "(可选数据变化)", static condition => ref condition.sufficiencyDatas, static _ => new ChapterCondition_Entity_DataBase() },
    };

    /// <summary>One monster alone, by the number that its birth gave it; 0 for all that the rest describes.</summary>
    public int protoId;

    /// <summary>The node that sent the entities; with it, at least one must be there.</summary>
    public int groupID;

    /// <summary>The first loop that counts; -1 for all.</summary>
    public int loopCount = ChapterUtils.AnyLoop;

    public EntityType entityType = EntityType.Role;
    public int campMask = EntityCampMask.All;
    public int powerMask = EntityPowerMask.All;

    /// <summary>How often something necessary must hold; -1 for all of them, and for all entities.</summary>
    public int num = All;

    public List<ChapterCondition_Entity_DataBase> necessityDatas = [];
    public List<ChapterCondition_Entity_DataBase> sufficiencyDatas = [];

    private readonly List<BornEntity> m_EntityList = [];

    protected override ChapterKeys Keys => keys;

    internal override int Weight => protoId;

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
