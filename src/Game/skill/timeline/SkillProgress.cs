namespace MORV.EntityExt;

/// <summary>
/// Plays one node of a timeline and its children. All entities with the skill share the nodes; this object keeps the
/// state of the node in one cast.
/// </summary>
public sealed class SkillProgress
{
    private readonly List<SkillProgress> _SPList = [];
    private Skill? _Skill;
    private SkillEventBase? _SkillEvent;

    /// <summary>Seconds from the frame in which the parent ran.</summary>
    private float _Time;
    private float _Tick;
    private bool _Executed;
    private bool _Finished;

    /// <summary>The caster's speed of time. Only the root has it, and passes its scaled time to the children.</summary>
    private ITimeSpace? _TimeSpace;

    public Skill Skill => _Skill!;

    public SkillEventBase? skillEvent => _SkillEvent;

    /// <summary>False if the node's condition didn't hold.</summary>
    internal bool CanExecuteChildren { get; set; } = true;

    public SkillProgress InitSkillEvent(Skill skill, SkillEventBase node, float intervalTime, ITimeSpace? timeSpace)
    {
        (_Skill, _SkillEvent, _TimeSpace, _Time) = (skill, node, timeSpace, node.time + intervalTime);
        foreach (var child in node.children)
            for (var i = 0; i < child.times; i++)
                _SPList.Add(SkillProgressPool.Instance.GetSkillProgress().InitSkillEvent(skill, child, i * child.interval, null));
        return this;
    }

    /// <summary>True when the node and all of its children are done.</summary>
    public bool OnUpdate(float deltaTime)
    {
        if (_Finished) return true;
        if (deltaTime != 0 && _TimeSpace is { } pace) deltaTime = pace.DeltaTime;
        _Tick += deltaTime;
        var skill = Skill;
        var cast = skill.castNumber;
        if (!_Executed)
        {
            if (_Tick < _Time) return false;
            if (!_SkillEvent!.CanExecute(skill.skillLv)) return _Finished = true;
            _Executed = true;
            Execute(skill.isExecuting);
            if (cast != skill.castNumber) return false;
        }
        if (!CanExecuteChildren) return false;
        var areDone = true;
        foreach (var child in _SPList)
        {
            areDone &= child.OnUpdate(deltaTime);
            // The child ended the cast, and this object may already be playing another one.
            if (cast != skill.castNumber) return false;
        }
        return _Finished = areDone;
    }

    /// <param name="acts">If false, only combos and phases run; other events are skipped for good.</param>
    public void Execute(bool acts)
    {
        if (acts || _SkillEvent is SkillLogicCombo or SkillLogicState) SkillActions.Do(this, Skill, _SkillEvent!);
    }

    /// <summary>Resets the node to its start, or returns it to the pool.</summary>
    public void Dispose(bool release)
    {
        foreach (var child in _SPList) child.Dispose(release);
        (_Tick, _Executed, _Finished, CanExecuteChildren) = (0, false, false, true);
        if (!release) return;
        (_TimeSpace, _Time, _Skill, _SkillEvent) = (null, 0, null, null);
        _SPList.Clear();
        SkillProgressPool.Instance.Reclaim(this);
    }

    public SkillProgress? GetStateProgress(SKILL_LOGIC_STATE_TYPE stateType) =>
        _SkillEvent is SkillLogicCombo && (int)stateType < _SPList.Count ? _SPList[(int)stateType] : null;

    /// <summary>Runs all events of one type in this node and so many levels below, whatever their time in the timeline.</summary>
    public void DoEventType(SKILL_EVENT_TYPE eventType, int recursion)
    {
        // A phase only passes the order on, so that a running cast stays in its own phase.
        if (_SkillEvent is not SkillLogicState)
        {
            if (_SkillEvent?.eventType != eventType) return;
            Execute(acts: true);
        }
        if (recursion < 1) return;
        for (var i = 0; i < _SPList.Count; i++) _SPList[i].DoEventType(eventType, recursion - 1);
    }
}
