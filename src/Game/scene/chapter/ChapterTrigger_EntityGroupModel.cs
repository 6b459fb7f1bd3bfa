namespace MORV.SceneExt;

/// <summary>Sends the groups that the fight's row names; their areas and numbers come from this trigger.</summary>
[ChapterKind(ChapterTriggerType.EntityGroupModel)]
public sealed class ChapterTrigger_EntityGroupModel() : ChapterTrigger_Wave(ChapterTriggerType.EntityGroupModel)
{
    private static readonly ChapterKeys keys = new ChapterKeys<ChapterTrigger_EntityGroupModel>(BaseKeys)
    {
        { "areaArray", "区域，编辑器区域编号，1固定区域编号（1;1;5;9)，2随机若干区域(2;随机数量）", static trigger => ref trigger.areaArray },
        { "countArray", "个数，格式：最小数量;最大数量;权值;最小数量;最大数量;权值…", static trigger => ref trigger.countArray },
        { "careerArray", "职业", static trigger => ref trigger.careerArray, typeof(ConfigSerDataHero) },
    };

    /// <summary>"1" and the numbers of the areas, or "2" and how many are drawn by lot.</summary>
    public string[] areaArray = [];

    /// <summary>For each interval of the count: lowest, highest and weight.</summary>
    public string[] countArray = [];

    protected override ChapterKeys Keys => keys;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        Array.Resize(ref careerArray, areaArray.Length);
    }

    public static int[] ToArray(string text) => ListText.Ints(text);

    protected override IEnumerable<CustomDataMonsterGroup?> GetGroups(int loop)
    {
        var scenes = ScenesManager.Instance;
        if (scenes.fightMake is not { } fightMake) yield break;
        var special = fightMake.specialDic;
        var ids = special.GetValueOrDefault($"{nodeIndex}_{loop}") ?? special.GetValueOrDefault($"{nodeIndex}_-1")
            ?? fightMake.defaultArray;
        for (var i = 0; i < Math.Min(ids.Length, areaArray.Length); i++)
        {
            yield return scenes.GetConfigMonsterGroup(ids[i]) is { } row
                ? new CustomDataMonsterGroup(row)
                {
                    Area = ToArray(areaArray[i]),
                    Count = i < countArray.Length ? ToArray(countArray[i]) : [],
                }
                : null;
        }
    }
}
