/*
 * Hands `careerType` to the shared `JudgeCareerCondition`, which asks the team's leader before the
 * scene's own hero; the loop number plays no part.
 */
namespace MORV.SceneExt;

/// <summary>Holds if the hero's class fits.</summary>
[ChapterKind(ChapterConditionType.Career)]
public sealed class ChapterCondition_Career() : ChapterConditionBase(ChapterConditionType.Career)
{
    private static readonly ChapterKeys keys = new ChapterKeys<ChapterCondition_Career>(BaseKeys)
    {
        { "careerType", "职业类型", static condition => ref condition.careerType, typeof(ConfigSerDataHero) },
    };

    /// <summary>
    /// With 0 the condition holds even if there is no hero to judge.
    /// </summary>
    public int careerType;

    protected override ChapterKeys Keys => keys;

    public override bool JudgeChapterCondition(int loop) => JudgeCareerCondition(careerType);
}
