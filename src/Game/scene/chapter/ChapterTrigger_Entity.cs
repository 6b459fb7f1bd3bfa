namespace MORV.SceneExt;

/// <summary>Kills or heals those who are there, or changes their armor.</summary>
[ChapterKind(ChapterTriggerType.Entity)]
public sealed class ChapterTrigger_Entity() : ChapterTriggerBase(ChapterTriggerType.Entity)
{
    private static readonly ChapterKeys keys = new ChapterKeys<ChapterTrigger_Entity>(BaseKeys)
    {
        { "protoId", "唯一ID", static trigger => ref trigger.protoId },
        { "entityType", ChapterUtils.EntityTypeTip, static trigger => ref trigger.entityType },
        { "campMask", ChapterUtils.CampTip, static trigger => ref trigger.campMask },
        { "powerMask", ChapterUtils.PowerTip, static trigger => ref trigger.powerMask },
        { "num", ChapterUtils.NumTip, static trigger => ref trigger.num },
        { "necessityDatas", "(必要数据变化)", static trigger => ref trigger.necessityDatas, static _ => new ChapterTrigger_Entity_DataBase() },
        { "sufficiencyDatas", "(可选数据变化)", static trigger => ref trigger.sufficiencyDatas, static _ => new ChapterTrigger_Entity_DataBase() },
    };

    /// <summary>One monster alone, by the number that its birth gave it; 0 for all that the rest describes.</summary>
    public int protoId;

    public EntityType entityType = EntityType.Monster;
    public int campMask = EntityCampMask.All;
    public int powerMask = EntityPowerMask.All;

    /// <summary>Kept for the text; all entities are meant.</summary>
    public int num = -1;

    /// <summary>Happen to each of them.</summary>
    public List<ChapterTrigger_Entity_DataBase> necessityDatas = [];

    /// <summary>One of these happens to each entity, drawn anew for each.</summary>
    public List<ChapterTrigger_Entity_DataBase> sufficiencyDatas = [];

    private readonly List<BornEntity> m_EntityList = [];

    protected override ChapterKeys Keys => keys;

    public override void ExecuteChapterTrigger(int loop)
    {
        if (ScenesManager.Instance.currentScene is not { } scene) return;
        ChapterUtils.Find(m_EntityList, scene, protoId, entityType, campMask, powerMask, node: 0, ChapterUtils.AnyLoop);
        foreach (var target in m_EntityList)
            foreach (var change in necessityDatas) change.Apply(target);
        if (sufficiencyDatas.Count == 0) return;
        foreach (var target in m_EntityList) sufficiencyDatas[RandomSource.Range(0, sufficiencyDatas.Count)].Apply(target);
    }
}
