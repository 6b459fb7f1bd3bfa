namespace MORV.EntityExt;

/// <summary>
/// An entity's skills. Only one cast at a time controls the entity; skills that stay open until they
/// are used again run beside it.
/// </summary>
public sealed partial class SkillCtrl : EntityCtrlBase
{
    private readonly Dictionary<int, Skill> _SkillDict = [];

    /// <summary>
    /// The skills in the order of their first use. A walk by index isn't disturbed if a skill adds another one.
    /// </summary>
    private readonly List<Skill> _Skills = [];
    private Skill? _ExecutingSkill;
    private SkillMove _SkillMove = null!;
    private SkillCamera _SkillCamera = null!;
    private AttackTarget _AttackTarget = null!;

    /// <summary>Seconds until the count of hits in a row starts over; negative while nothing is counted.</summary>
    private float _ComboTimer;

    /// <summary>How often the cast may be repeated, and how often it was.</summary>
    private int _againCounterMax;

    /// <summary>Hits in a row, as the fight panel counts them.</summary>
    public int comboCounter
    {
        get => Entity.Charactor.curContHit;
        set => Entity.Charactor.curContHit = value;
    }

    /// <summary>The number of targets of the last hit.</summary>
    public int lastHitNum { get; private set; }

    public int AgainCounter { get; private set; }

    /// <summary>The target of the running cast.</summary>
    [NotForScripts]
    public AttackTarget Target => _AttackTarget;

    internal bool HasLeapt => _SkillMove.HasLeapt;

    private bool IsOwnHero => Entity.entityType == EntityType.Role;

    public override void OnInitialize(EntityBase entity)
    {
        base.OnInitialize(entity);
        _SkillMove = new SkillMove(this);
        _SkillCamera = new SkillCamera();
        _AttackTarget = new AttackTarget(entity);
    }

    public override void OnReset()
    {
        (_ComboTimer, comboCounter, lastHitNum) = (0, 0, 0);
        (AgainCounter, _againCounterMax) = (0, 0);
        _SendedUseSkill = false;
        ForgetStates();
    }

    public override void OnUpdate(float deltaTime)
    {
        if (CTimerManager.Instance.isPause) return;
        if (_SendedUseSkill && (_SendedTick -= deltaTime) <= 0) _SendedUseSkill = false;
        if (_ComboTimer >= 0 && (_ComboTimer -= deltaTime) < 0) comboCounter = 0;
        _SkillMove.Update(deltaTime);
        UpdateSkill(deltaTime);
        UpdateBullet();
    }

    public override void OnDispose()
    {
        _SkillMove.Stop();
        // Otherwise the next entity with this object would restore a camera mode that it never changed.
        ResetCamera();
        _ExecutingSkill = null;
        foreach (var skill in _Skills) skill.Release();
        _Skills.Clear();
        _SkillDict.Clear();
        EndLimited();
        _AttackTarget.Clear();
        _Substitute = null;
    }

    /// <summary>A dead entity casts nothing.</summary>
    public void OnDie()
    {
        // The server's answer to a dead entity's request is ignored.
        (_ExecutingSkill, _SendedUseSkill) = (null, false);
        for (var i = 0; i < _Skills.Count; i++) _Skills[i].OnDie();
        ClearCastStates();
    }

    /// <summary>
    /// Ends the running cast if its `UnBreak` is lower than <paramref name="breakValue"/>; true if it was ended.
    /// </summary>
    public bool Break(int breakValue, bool force)
    {
        if (_ExecutingSkill is not { isFinish: false } running || (!force && running.skillCfg.UnBreak >= breakValue))
            return false;
        running.Break();
        _ExecutingSkill = null;
        // The interrupted combo would have removed the buffs that the open skill gave.
        if (running is { IsSwitch: true, IsClose: true }) running.RemoveMarkBuffers();
        return true;
    }

    public void InitPassiveSkills()
    {
        if (!Entity.IsLocal) return;
        foreach (var (skillId, level) in Entity.entityData.passiveSkill ?? [])
            BufferProcesser.InitializePassiveSkillBuff(Entity, skillId, level);
    }

    [NotForScripts]
    public void OnHitAfter(ComputeContext context)
    {
        if (context.DamageResults.Count > 0) CountHits(context.DamageResults.Count);
    }

    [NotForScripts]
    public void OnHitAfter(List<EntityBase> entities) => CountHits(entities.Count);

    public bool IsExecuting() => _ExecutingSkill is { isExecuting: true };

    public Skill? GetCurrentSkill() => _ExecutingSkill;

    /// <summary>Whether a cast of another skill controls the entity.</summary>
    internal bool IsHeldBesides(Skill skill) => _ExecutingSkill is { isExecuting: true } running && running != skill;

    private void CountHits(int count)
    {
        _ComboTimer = CommonConfigs.ComboHitTime;
        comboCounter++;
        lastHitNum = count;
    }

    private void UpdateSkill(float deltaTime)
    {
        for (var i = 0; i < _Skills.Count; i++) _Skills[i].OnUpdate(deltaTime);
        if (!Entity.IsDead) OverflowTired();
        if (_ExecutingSkill is not { } running) return;
        if (!running.isExecuting)
        {
            _ExecutingSkill = null;
        }
        else if (running.waitComboLink && _againCounterMax >= 1)
        {
            if (AgainCounter < _againCounterMax) PlayAgain(running);
            else (AgainCounter, _againCounterMax) = (0, 0);
        }
    }

    private void PlayAgain(Skill running)
    {
        AgainCounter++;
        running.UseSkill(running.ForceAutoCombo, running.comboIndex, again: true);
        VisionProcesser.PopUseSkillAgain(Entity);
    }

    /// <summary>
    /// Makes skills tired whose limit of fatigue is reached, up to the first one with a second combo, which is then played.
    /// </summary>
    private void OverflowTired()
    {
        if (_ExecutingSkill is { waitComboLink: false }) return;
        var tired = Entity.TiredValue;
        for (var i = 0; i < _Skills.Count; i++)
        {
            var skill = _Skills[i];
            if (skill.MaxTiredValue < 1 || skill.MaxTiredValue > tired) continue;
            skill.MakeTiredOver(-1);
            if (!skill.VerifyComboIndex(1)) continue;
            if (!Entity.isNeedSync)
            {
                // The repetitions were drawn for the last cast.
                (AgainCounter, _againCounterMax) = (0, 0);
                ImmediateUseSkill(skill, forceAuto: false, comboIndex: 1);
            }
            else if (!_SendedUseSkill)
            {
                SendUseSkill(skill.skillId, skill.skillLv, 0, null, false, 1, Entity.forward);
            }
            return;
        }
    }
}
