namespace MORV.SceneExt;

/// <summary>Holds when the scene has run for some time, pauses left out.</summary>
[ChapterKind(ChapterConditionType.Time)]
public sealed class ChapterCondition_Time() : ChapterConditionBase(ChapterConditionType.Time)
{
    private static readonly ChapterKeys keys = new ChapterKeys<ChapterCondition_Time>(BaseKeys)
    {
        { "type", "时间类型", static condition => ref condition.type },
        { "time", "时间", static condition => ref condition.time },
        { "diff", "差值（循环模式）", static condition => ref condition.diff },
    };

    public ChapterConditionTimeType type;

    /// <summary>Milliseconds.</summary>
    public int time;

    /// <summary>Milliseconds that each loop adds to `time`.</summary>
    public int diff;

    /// <summary>The time limit in milliseconds; 0 until it is first computed.</summary>
    private long m_CurrentTime;

    protected override ChapterKeys Keys => keys;

    public override bool JudgeChapterCondition(int loop)
    {
        if (m_CurrentTime == 0) m_CurrentTime = type == ChapterConditionTimeType.External ? FightTime : time;
        return ScenesManager.Instance.currentScene is { } scene && scene.tick >= m_CurrentTime / Constants.UnitOfTime;
    }

    protected override void DoReset() => m_CurrentTime += diff;

    protected override void DoDispose() => m_CurrentTime = 0;

    private static int FightTime => ScenesManager.Instance.fightMake is { FinishTime: > 0 and var limit } ? limit : int.MaxValue;
}
