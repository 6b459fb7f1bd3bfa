namespace MORV.SceneExt;

/// <summary>A condition of a chapter. A class joins with <c>[ChapterKind(ChapterConditionType.Time)]</c>.</summary>
[Listed]
public abstract class ChapterConditionBase(ChapterConditionType type) : ChapterObject
{
    private protected static readonly ChapterKeys BaseKeys = new ChapterKeys<ChapterConditionBase>
    {
        { "conditionType", "条件类型 副本时间 0; Entity变化 1", static condition => ref condition.conditionType },
    };

    public ChapterConditionType conditionType = type;

    /// <summary>The index of the condition's node.</summary>
    public int nodeIndex;

    /// <summary>The condition held once, and isn't checked again before a reset.</summary>
    private bool _ConditionTrigger;

    /// <summary>Conditions are written heaviest first.</summary>
    internal virtual int Weight => 0;

    /// <summary>Null for an unknown type.</summary>
    public static ChapterConditionBase? InstanceConditionBase(ChapterConditionType type) =>
        ClassList<ChapterConditionBase>.Find((int)type)?.Make();

    /// <summary>Whether the class fits the team's captain, or the hero without a team; 0 fits any.</summary>
    public static bool JudgeCareerCondition(int careerType)
    {
        if (careerType == 0) return true;
        var judged = CityModel.Instance.GetLeader() ?? ScenesManager.Instance.currentScene?.GetEntityRole();
        return judged?.entityData.career == careerType;
    }

    public bool OnUpdate(int loop) => _ConditionTrigger = _ConditionTrigger || JudgeChapterCondition(loop);

    /// <summary>Prepares the condition for the node's next loop.</summary>
    public void OnReset()
    {
        _ConditionTrigger = false;
        DoReset();
    }

    /// <summary>Prepares the condition for the next time the scene is entered.</summary>
    public void OnDispose()
    {
        _ConditionTrigger = false;
        DoDispose();
    }

    public abstract bool JudgeChapterCondition(int loop);

    protected virtual void DoReset() { }

    protected virtual void DoDispose() { }
}
