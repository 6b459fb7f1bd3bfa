namespace MORV.EntityExt;

/// <summary>One skill of one entity: its cooldown and charges, and its cast while it runs. Times are in seconds.</summary>
[ForScripts]
public sealed partial class Skill
{
    private readonly List<SkillProgress> _ProgressList = [];

    internal Skill(EntityBase owner, SkillCtrl ownerCtrl, ConfSkillLevel levelConf, ConfSkillBase baseConf, SkillInfo info)
    {
        (caster, ctrl, skillCfg, baseConfig, skillInfo) = (owner, ownerCtrl, levelConf, baseConf, info);
        UseNum = levelConf.UseNum;
        UseNumCdTime = UseNumCD;
        cooldown = levelConf.CDTime / Constants.UnitOfTime;
        foreach (var combo in info.skillEvents)
            _ProgressList.Add(SkillProgressPool.Instance.GetSkillProgress().InitSkillEvent(this, combo, 0, owner.GetTimeSpace()));
    }

    public EntityBase caster { get; }

    [NotForScripts]
    public SkillCtrl ctrl { get; }

    [NotForScripts]
    public ConfSkillLevel skillCfg { get; }

    [NotForScripts]
    public ConfSkillBase baseConfig { get; }

    [NotForScripts]
    public SkillInfo skillInfo { get; }

    public int skillId => skillCfg.ID;

    public int skillLv => skillCfg.Level;

    public bool IsAttack0 => baseConfig.IsAttack0();

    /// <summary>Whether the skill stays open until it is used again.</summary>
    public bool IsSwitch => baseConfig.HasSkillSign(SkillSign.Switch);

    public bool IsNonSustain => baseConfig.HasSkillSign(SkillSign.NonSustain);

    public bool UseClearing => baseConfig.HasSkillSign(SkillSign.Clearing);

    public bool NeedCheckRange => !baseConfig.HasSkillSign(SkillSign.AnyRange);

    public int MaxClearValue => skillCfg.GetMaxClearValue();

    public int GetMaxClearFixed => skillCfg.GetMaxClearFixed();

    /// <summary>Buffs that the timeline gave and will remove.</summary>
    [NotForScripts]
    public List<BuffData> MarkBuffers { get; } = [];

    public void OnUpdate(float deltaTime)
    {
        if (HasUseNum && UseNum < UseMaxNum) UpdateCharges(deltaTime);
        LookAround();
        CD -= deltaTime;
        if (!isCDing) isTiredCD = false;
        if (IsTiredOver && (tiredOverLeft -= deltaTime) <= 0) EndTiredOver();
        if (!isFinish) Advance(deltaTime);
    }

    internal void RemoveMarkBuffers()
    {
        // The end of a buff may start a cast that marks others.
        foreach (var buff in Walk.Over(MarkBuffers))
            if (MarkBuffers.Remove(buff)) caster.RemoveBuff(buff.GId);
    }

    /// <summary>The owner leaves the scene: the skill ends without restoring the owner's states.</summary>
    internal void Release()
    {
        EndBreakableEffects();
        EndTiredOver();
        castNumber++;
        foreach (var combo in _ProgressList) combo.Dispose(release: true);
        _ProgressList.Clear();
        (isExecuting, isFinish, IsOpen) = (false, true, false);
    }

    internal void OnDie()
    {
        if (!isFinish) Break();
        if (IsOpen) CloseSkill(tired: false, runNode: false);
    }

    /// <summary>Only the own hero's buttons show skills.</summary>
    private void Report(string what)
    {
        if (caster is EntityRole) CoreDispatcher.Dispatch(what, skillId);
    }

    private void OnStateChanged() => Report(CoreEvent.FIGHT_CHANGE_SKILL_STATE_BY_ROLE);

    private void OnUseNumChanged()
    {
        if (caster is EntityRole) CoreDispatcher.Dispatch(CoreEvent.FIGHT_SKILL_USE_NUM_BY_ROLE, skillId, UseNum);
    }
}
