namespace MORV.EntityExt;

/// <summary>A cast: combos that follow each other, each with its phases.</summary>
public sealed partial class Skill
{
    private readonly List<long> _CanBreakEffects = [];
    private readonly List<long> _CanBreakAOEs = [];
    private readonly List<Warning> _Warnings = [];
    private SkillLogicCombo? _LogicCombo;
    private SkillLogicState? _LogicState;

    /// <summary>Changes whenever the timeline restarts, so that code can tell that its cast has ended.</summary>
    internal int castNumber { get; private set; }

    /// <summary>Whether the cast controls its caster.</summary>
    public bool isExecuting { get; private set; }

    /// <summary>
    /// Whether the timeline has stopped. An interrupted chain may still run, but without its events, so
    /// that the player can continue it.
    /// </summary>
    public bool isFinish { get; private set; } = true;

    public bool waitComboLink { get; private set; }

    public int comboIndex { get; private set; }

    public bool ForceAutoCombo { get; private set; }

    public bool IsOpen { get; private set; }

    public bool IsClose => !IsOpen;

    /// <summary>The skill can interrupt another one whose <see cref="currentLogicValue"/> is lower than this.</summary>
    public int comboLogicValue => ComboAt(comboIndex)?.GetLogicStateValue(SKILL_LOGIC_STATE_TYPE.Windup) ?? 0;

    public int currentLogicValue => _LogicState?.logicStateValue ?? 0;

    /// <summary>Whether the button shows the cooldown instead of the next combo.</summary>
    public bool isSkillButtonCD => isFinish || (_LogicCombo is not null && LinksByItself) || IsLastCombo;

    public bool hasNextCombo =>
        !ForceAutoCombo && !IsLastCombo && ComboAt(comboIndex) is { linkMode: SKILL_COMBO_LINK_MODE.Manual };

    /// <summary>The combo that a press would start; an interrupted combo starts again.</summary>
    public int nextComboIndex
    {
        get
        {
            if (IsSwitch) return IsOpen ? 1 : 0;
            return waitComboLink ? Math.Min(comboIndex + 1, _ProgressList.Count - 1) : comboIndex;
        }
    }

    private bool LinksByItself => ForceAutoCombo || _LogicCombo is { linkMode: SKILL_COMBO_LINK_MODE.Auto };

    private bool IsLastCombo => comboIndex >= _ProgressList.Count - 1;

    public bool VerifyComboIndex(int index) => (uint)index < (uint)_ProgressList.Count;

    /// <param name="again">Whether to play the same combo once more, free of charge.</param>
    public void UseSkill(bool forceAutoCombo, int comboId, bool again)
    {
        if (comboId == 0 || again) Stop(keepsChain: false);
        else Rewind(comboId);
        Start(comboId, forceAutoCombo);
        if (comboId == 0 && !again)
        {
            StartCooldown();
            SpendCharge();
        }
        Advance(0);
        Report(CoreEvent.FIGHT_USE_SKILL_BY_ROLE);
    }

    public void OpenSkill()
    {
        Stop(keepsChain: false);
        IsOpen = true;
        Start(0, false);
        StartCooldown();
    }

    /// <param name="runNode">Whether to play the second combo, which closes the skill.</param>
    public void CloseSkill(bool tired, bool runNode)
    {
        Stop(keepsChain: false);
        IsOpen = false;
        var next = tired ? TiredCD : cooldown;
        CD = runNode ? next : Math.Max(CD, next);
        if (runNode) Start(1, false);
        OnStateChanged();
    }

    public void Pause() => Stop(keepsChain: true);

    public void Break() => Stop(keepsChain: false);

    internal void DoSkillEventType(int combo, SKILL_LOGIC_STATE_TYPE stateType, SKILL_EVENT_TYPE eventType)
    {
        if (VerifyComboIndex(combo)) _ProgressList[combo].GetStateProgress(stateType)?.DoEventType(eventType, 1);
    }

    internal void SetLogicCombo(SkillLogicCombo combo) => _LogicCombo = combo;

    internal void SetLogicState(SkillLogicState state) => _LogicState = state;

    internal void AddCanBreakEffect(long gid) => _CanBreakEffects.Add(gid);

    internal void AddCanBreakAOE(long gid) => _CanBreakAOEs.Add(gid);

    internal void AddWarning(Warning warning) => _Warnings.Add(warning);

    private SkillLogicCombo? ComboAt(int index) =>
        VerifyComboIndex(index) ? skillInfo.skillEvents[index] as SkillLogicCombo : null;

    private void Start(int comboId, bool forceAutoCombo)
    {
        (comboIndex, ForceAutoCombo) = (comboId, forceAutoCombo);
        (waitComboLink, isExecuting, isFinish) = (false, true, false);
    }

    private void Advance(float deltaTime)
    {
        if (waitComboLink && LinksByItself)
        {
            waitComboLink = false;
            if (!IsLastCombo) Rewind(++comboIndex);
        }
        var before = _LogicState?.logicStateType;
        if (!VerifyComboIndex(comboIndex))
        {
            GameLogManager.Instance.LogErrorFormat(
                GameLogDefine.Default, "[Skill.OnUpdate] SkillId:{0} LogicComboId:{1}", baseConfig.ID, comboIndex);
            Break();
            return;
        }
        var cast = castNumber;
        _ProgressList[comboIndex].OnUpdate(deltaTime);
        // An event may have ended the cast, and even have started another one.
        if (cast != castNumber) return;
        if (_LogicState is { logicStateType: SKILL_LOGIC_STATE_TYPE.Recovery })
        {
            waitComboLink = true;
        }
        else if (_LogicState is { logicStateType: SKILL_LOGIC_STATE_TYPE.End })
        {
            // A combo without a recovery phase still leaves the player a moment to continue the chain.
            if (before is SKILL_LOGIC_STATE_TYPE.Recovery or SKILL_LOGIC_STATE_TYPE.End) Break();
            else waitComboLink = true;
        }
    }

    private void Rewind(int combo)
    {
        castNumber++;
        _LogicState = null;
        if (VerifyComboIndex(combo)) _ProgressList[combo].Dispose(release: false);
    }

    /// <param name="keepsChain">
    /// Whether a chain with manual links runs on without its events, so that the player can continue it.
    /// </param>
    private void Stop(bool keepsChain)
    {
        // While another cast controls the caster, the caster's states belong to that cast.
        if (isExecuting && !ctrl.IsHeldBesides(this)) ctrl.ClearCastStates();
        EndBreakableEffects();
        isExecuting = false;
        if (keepsChain && _LogicCombo is null or { linkMode: SKILL_COMBO_LINK_MODE.Manual }) return;
        castNumber++;
        foreach (var combo in _ProgressList) combo.Dispose(release: false);
        (comboIndex, ForceAutoCombo, waitComboLink, isFinish) = (0, false, false, true);
        (_LogicCombo, _LogicState) = (null, null);
    }

    private void EndBreakableEffects()
    {
        foreach (var gid in _CanBreakAOEs) AOEManager.Instance.GetUpdateAOE(gid)?.isFinish = true;
        foreach (var gid in _CanBreakEffects) EffectManager.Instance.GetUpdateEffect(gid)?.isFinish = true;
        foreach (var warning in _Warnings) WarningManager.Destroy(warning);
        _CanBreakAOEs.Clear();
        _CanBreakEffects.Clear();
        _Warnings.Clear();
    }
}
