namespace MORV.SceneExt;

/// <summary>Sends groups of monsters as their rows describe them.</summary>
[ChapterKind(ChapterTriggerType.EntityGroupBorn)]
public sealed class ChapterTrigger_EntityGroupBorn() : ChapterTrigger_Wave(ChapterTriggerType.EntityGroupBorn)
{
    private static readonly ChapterKeys keys = new ChapterKeys<ChapterTrigger_EntityGroupBorn>(BaseKeys)
    {
        { "configIdArray", "配置ID", static trigger => ref trigger.configIdArray, typeof(ConfigSerDataMonsterGroup) },
        { "careerArray", "职业", static trigger => ref trigger.careerArray, typeof(ConfigSerDataHero) },
    };

    /// <summary>Rows of "MonsterGroup".</summary>
    public int[] configIdArray = [];

    /// <summary>Shared by all triggers with the same groups, so that they don't use an area twice.</summary>
    private CustomDataMonsterGroup?[]? _monsterGroupArray;

    protected override ChapterKeys Keys => keys;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        Array.Resize(ref careerArray, configIdArray.Length);
    }

    protected override IEnumerable<CustomDataMonsterGroup?> GetGroups(int loop) =>
        _monsterGroupArray ??= Array.ConvertAll(configIdArray, static id =>
            CustomDataMonsterGroup.GetData(ScenesManager.Instance.GetConfigMonsterGroup(id)));

    /// <summary>Frees the groups' areas for the next fight.</summary>
    protected override void DoDispose()
    {
        foreach (var group in _monsterGroupArray ?? []) group?.DisposeRandomArea();
    }
}
