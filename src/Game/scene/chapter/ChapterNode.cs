namespace MORV.SceneExt;

/// <summary>
/// A step of a chapter. Once its conditions hold, all its necessary triggers run and one of the others. Then the node is
/// finished, or starts its next loop.
/// </summary>
public sealed class ChapterNode : ChapterObject
{
    private const int Endless = -1;

    private static readonly ChapterKeys keys = new ChapterKeys<ChapterNode>
    {
        { "nodeIndex", "作为分组ID", static node => ref node.nodeIndex, typeof(ChapterNode) },
        { "canLoop", "是否循环", static node => ref node.canLoop },
        { "loopCount", "循环次数", static node => ref node.loopCount },
        { "necessityConditions", "(必要条件)", static node => ref node.necessityConditions, ConditionOf },
        { "sufficiencyConditions", "(可选条件)", static node => ref node.sufficiencyConditions, ConditionOf },
        { "necessityTriggers", "(必要结果)", static node => ref node.necessityTriggers, TriggerOf },
        { "sufficiencyTriggers", "(可选结果)", static node => ref node.sufficiencyTriggers, TriggerOf },
    };

    /// <summary>The entities that the node sends into the scene belong to the group index × 100 + loop.</summary>
    public int nodeIndex;
    public bool canLoop;

    /// <summary>The number of loops; -1 for no end.</summary>
    public int loopCount = Endless;

    public List<ChapterConditionBase> necessityConditions = [];
    public List<ChapterConditionBase> sufficiencyConditions = [];
    public List<ChapterTriggerBase> necessityTriggers = [];
    public List<ChapterTriggerBase> sufficiencyTriggers = [];

    /// <summary>The optional triggers that no loop has run yet.</summary>
    private readonly List<ChapterTriggerBase> _TriggerRandList = [];
    private ChapterTriggerBase? _TriggerRand;
    private bool _ConditionFinish;
    private bool _TriggerFinish;
    private int m_CurrentCount = 1;

    public bool conditionFinish => _ConditionFinish;

    public bool triggerFinish => _TriggerFinish;

    protected override ChapterKeys Keys => keys;

    /// <summary>Conditions are written sorted by `Weight`.</summary>
    public override void VisitFields(JsonFields fields)
    {
        if (!fields.IsReading)
        {
            necessityConditions = Ordered(necessityConditions);
            sufficiencyConditions = Ordered(sufficiencyConditions);
        }
        base.VisitFields(fields);
        foreach (var condition in necessityConditions.Concat(sufficiencyConditions)) condition.nodeIndex = nodeIndex;
        foreach (var trigger in necessityTriggers.Concat(sufficiencyTriggers)) trigger.nodeIndex = nodeIndex;

        static List<ChapterConditionBase> Ordered(List<ChapterConditionBase> conditions) =>
            [.. conditions.OrderBy(static condition => condition.conditionType)
                .ThenByDescending(static condition => condition.Weight)];
    }

    /// <summary>Runs the node; true when it is finished.</summary>
    public bool OnUpdate(float deltaTime)
    {
        if (_TriggerFinish) return true;
        if (!_ConditionFinish)
        {
            if (!JudgeConditions()) return false;
            _ConditionFinish = true;
            // If a fight stops, the log shows how far its chapter has come.
            GameLogManager.Instance.Log(GameLogDefine.Default, $"The chapter's node {nodeIndex} runs, loop {m_CurrentCount}.");
        }
        _TriggerFinish = RunTriggers(deltaTime);
        if (_TriggerFinish && canLoop && (loopCount == Endless || m_CurrentCount < loopCount)) BeginNextLoop();
        return _TriggerFinish;
    }

    public void OnDispose()
    {
        m_CurrentCount = 1;
        _ConditionFinish = _TriggerFinish = false;
        _TriggerRand = null;
        _TriggerRandList.Clear();
        foreach (var condition in necessityConditions) condition.OnDispose();
        foreach (var condition in sufficiencyConditions) condition.OnDispose();
        foreach (var trigger in necessityTriggers) trigger.OnDispose();
        foreach (var trigger in sufficiencyTriggers) trigger.OnDispose();
    }

    private bool JudgeConditions()
    {
        foreach (var condition in necessityConditions)
            if (!Holds(condition)) return false;
        foreach (var condition in sufficiencyConditions)
            if (Holds(condition)) return true;
        return sufficiencyConditions.Count == 0;
    }

    /// <summary>
    /// Without loops, a condition that held once counts as held; with loops, all conditions must hold in the same update.
    /// </summary>
    private bool Holds(ChapterConditionBase condition)
    {
        if (!condition.OnUpdate(m_CurrentCount)) return false;
        if (canLoop) condition.OnReset();
        return true;
    }

    private bool RunTriggers(float deltaTime)
    {
        var areDone = true;
        if (sufficiencyTriggers.Count > 0) areDone = (_TriggerRand ??= DrawTrigger()).OnUpdate(deltaTime, m_CurrentCount);
        foreach (var trigger in necessityTriggers) areDone &= trigger.OnUpdate(deltaTime, m_CurrentCount);
        return areDone;
    }

    /// <summary>A random optional trigger; none repeats before all others had a turn.</summary>
    private ChapterTriggerBase DrawTrigger()
    {
        if (_TriggerRandList.Count == 0)
        {
            _TriggerRandList.AddRange(sufficiencyTriggers);
            foreach (var trigger in sufficiencyTriggers) trigger.OnDispose();
        }
        var place = RandomSource.Range(0, _TriggerRandList.Count);
        var drawn = _TriggerRandList[place];
        _TriggerRandList.RemoveAt(place);
        return drawn;
    }

    private void BeginNextLoop()
    {
        m_CurrentCount++;
        _ConditionFinish = _TriggerFinish = false;
        _TriggerRand = null;
        foreach (var trigger in necessityTriggers) trigger.OnReset();
        CoreDispatcher.DispatchToLua(CoreEvent.ENTITY_MONSTER_GROUP, new[] { nodeIndex, m_CurrentCount });
    }

    private static ChapterConditionBase? ConditionOf(JsonFields fields)
    {
        var type = default(ChapterConditionType);
        fields.Value("conditionType", ref type);
        return ChapterConditionBase.InstanceConditionBase(type) ?? Unknown<ChapterConditionBase>(type);
    }

    private static ChapterTriggerBase? TriggerOf(JsonFields fields)
    {
        var type = default(ChapterTriggerType);
        fields.Value("triggerType", ref type);
        return ChapterTriggerBase.InstanceTriggerBase(type) ?? Unknown<ChapterTriggerBase>(type);
    }

    private static T? Unknown<T>(Enum type) where T : class
    {
        GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "关卡流程中有未知的类型：{0} {1}", type.GetType().Name, type);
        return null;
    }
}
