namespace MORV.SceneExt;

/// <summary>Holds if the hero is of the class.</summary>
[ChapterKind(ChapterConditionType.Career)]
public sealed class ChapterCondition_Career() : ChapterConditionBase(ChapterConditionType.Career)
{
    private static readonly ChapterKeys keys = new ChapterKeys<ChapterCondition_Career>(BaseKeys)
    {
        { "careerType", "职业类型", static condition => ref condition.careerType },
    };

    public int careerType;

    protected override ChapterKeys Keys => keys;

    public override bool JudgeChapterCondition(int loop) => JudgeCareerCondition(careerType);
}
