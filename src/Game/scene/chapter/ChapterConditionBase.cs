namespace MORV.SceneExt;

/// <summary>What a chapter waits for. A class joins with <c>[ChapterKind(ChapterConditionType.Time)]</c>.</summary>
[Listed]
public abstract class ChapterConditionBase(ChapterConditionType type) : ChapterObject
{
    private protected static readonly ChapterKeys BaseKeys = new ChapterKeys<ChapterConditionBase>
    {
        { "conditionType", "条件类型 副本时间 0; Entity变化 1", static condition => ref condition.conditionType },
    };

    public ChapterConditionType conditionType = type;

    /// <summary>That of its node.</summary>
    public int nodeIndex;

    /// <summary>It held once, and isn't asked again before a reset.</summary>
    private bool _ConditionTrigger;

    /// <summary>The heavier of two alike stands first in the text.</summary>
    internal virtual int Weight => 0;

    /// <summary>Null for a number that no kind has.</summary>
    public static ChapterConditionBase? InstanceConditionBase(ChapterConditionType type) =>
        ClassList<ChapterConditionBase>.Find((int)type)?.Make();

    /// <summary>Whether the team's captain, or the hero where there is none, has a calling; 0 is any.</summary>
    public static bool JudgeCareerCondition(int careerType) =>
        careerType == 0
        || (CityModel.Instance.GetLeader() ?? ScenesManager.Instance.currentScene?.GetEntityRole())?.entityData.career == careerType;

    public bool OnUpdate(int loop) => _ConditionTrigger = _ConditionTrigger || JudgeChapterCondition(loop);

    /// <summary>For the next loop.</summary>
    public void OnReset()
    {
        _ConditionTrigger = false;
        DoReset();
    }

    /// <summary>For the next one who enters the scene.</summary>
    public void OnDispose()
    {
        _ConditionTrigger = false;
        DoDispose();
    }

    public abstract bool JudgeChapterCondition(int loop);

    protected virtual void DoReset() { }

    protected virtual void DoDispose() { }
}
