namespace MORV.SceneExt;

/// <summary>Kills or heals entities of the scene, or changes their armor.</summary>
[ChapterKind(ChapterTriggerType.Entity)]
public sealed class ChapterTrigger_Entity() : ChapterTriggerBase(ChapterTriggerType.Entity)
{
    private static readonly ChapterKeys keys = new ChapterKeys<ChapterTrigger_Entity>(BaseKeys)
    {
        { "protoId", "唯一ID", static trigger => ref trigger.protoId },
        { "entityType", ChapterUtils.EntityTypeTip, static trigger => ref trigger.entityType },
        { "campMask", ChapterUtils.CampTip, static trigger => ref trigger.campMask, typeof(EntityCampMask) },
        { "powerMask", ChapterUtils.PowerTip, static trigger => ref trigger.powerMask, typeof(EntityPowerMask) },
        { "num", ChapterUtils.NumTip, static trigger => ref trigger.num },
        {
            "necessityDatas", "(必要数据变化)", static trigger => ref trigger.necessityDatas,
            static _ => new ChapterTrigger_Entity_DataBase()
        },
        {
            "sufficiencyDatas", "(可选数据变化)", static trigger => ref trigger.sufficiencyDatas,
            static _ => new ChapterTrigger_Entity_DataBase()
        },
    };

    /// <summary>
    /// The number of one monster, from the trigger that sent it; 0 for all entities that the other keys describe.
    /// </summary>
    public int protoId;

    public EntityType entityType = EntityType.Monster;
    public int campMask = EntityCampMask.All;
    public int powerMask = EntityPowerMask.All;

    /// <summary>Kept for the text; the trigger always applies to all entities.</summary>
    public int num = -1;

    /// <summary>Changes that happen to every entity.</summary>
    public List<ChapterTrigger_Entity_DataBase> necessityDatas = [];

    /// <summary>One of these changes happens to each entity, drawn by lot for each.</summary>
    public List<ChapterTrigger_Entity_DataBase> sufficiencyDatas = [];

    private readonly List<BornEntity> m_EntityList = [];

    protected override ChapterKeys Keys => keys;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        if (protoId == 0) fields.Need("entityType", "campMask", "powerMask");
    }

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
