using UIExtend;

/// <summary>One of the hero's six buttons in a fight. It shows the state of its skill and turns presses into casts.</summary>
public sealed partial class SkillButton : Component, IPointerDown, IPointerUp
{
    /// <summary>Indices of the pieces in the template's element list.</summary>
    private const int ComboPrompt = 0, Icon = 1, CooldownMask = 2, UselessMask = 3, Seconds = 4, Badge = 5, Clearing = 6,
        ManaMask = 8, LockMask = 9, Tired = 10;

    private const float PressScale = 0.9f;

    private readonly EventScope m_events = new();
    private EntityRole? role;
    private Skill? skill;
    private SkillPos skillPos;

    /// <summary>The hero's own skill for this button, which another one may replace for a while.</summary>
    private int equippedId;

    /// <summary>The skill that the button shows and uses.</summary>
    private int skillId;
    private int skillLevel = 1;

    /// <summary>The level that the hero needs; if negative, the number of class changes.</summary>
    private int skillOpenLevelLimit = 1;
    private ConfSkillLevel? skillCfg;
    private UIEffectForCore? m_effect;

    public enum SkillPos
    {
        normal,
        first,
        second,
        third,
        fourth,
        jump,
    }

    private bool IsSkillSlot => skillPos is not (SkillPos.normal or SkillPos.jump);

    private bool IsOpen => IsSkillOpen(role, skillOpenLevelLimit);

    /// <summary>Without a role of the player's own, as in a trial fight, all skills are open.</summary>
    private bool IsLocked => Global.Instance.roleId > 0 && IsSkillSlot && !IsOpen;

    /// <summary>Sets up the button on an object of the panel; null for an empty slot, whose object is hidden.</summary>
    /// <param name="autoTf">The switch that allows auto-fight to use the skill.</param>
    public static SkillButton? AddTo(SceneObject? go, int id, int lv, SkillPos pos, SceneObject? autoTf,
        int openLevelLimit, int autoLevelLimit)
    {
        if (go?.Get<UiButton>() is not { } button || id <= 0)
        {
            autoTf?.Active = false;
            go?.Active = false;
            return null;
        }
        go.Active = true;
        go.GetOrAdd<ButtonScale>().SetPressScale(PressScale);
        var added = go.GetOrAdd<SkillButton>();
        button.Clicked += added.OnClick;
        UIEventHandler.RegBtnCoreCallback(button, added.OnClick);
        if (pos == SkillPos.normal && IsForBeginners) button.IsInteractive = false;
        (added.equippedId, added.skillLevel, added.skillPos) = (id, lv, pos);
        (added.skillOpenLevelLimit, added.skillAutoLevelLimit) = (openLevelLimit, autoLevelLimit);
        added.InitUI();
        added.InitHangUI(autoTf);
        if (pos == SkillPos.normal) FightMainUI.Instance.SetHangSkill(id, true);
        // A passive skill may already have replaced the equipped one.
        added.ShowReplacement();
        return added;
    }

    public static bool IsSkillOpen(EntityBase? entityRole, int levelLimit) =>
        IsForBeginners || IsAutoOpen(entityRole, levelLimit);

    public static bool IsAutoOpen(EntityBase? entityRole, int levelLimit) =>
        entityRole is not null && (levelLimit >= 0 ? entityRole.level >= levelLimit : entityRole.transferNum >= -levelLimit);

    protected override void OnStep()
    {
        if (role is null || role.IsDead || IsLocked) return;
        if (inCooldown) ShowCooldown();
        // Also in the frame in which the cooldown ends, or the mask would flash.
        if (!inCooldown) imgMask.Enabled = (skillCfg is { UseMaxNum: >= 2 } && useNum <= 0) || noClearing;
        ShowCharging();
        FirePress();
    }

    /// <summary>A hidden button isn't told of the release, so forget the press.</summary>
    protected override void OnDisable() => isPressed = waitClick = false;

    protected override void OnDestroy()
    {
        m_events.Clear();
        m_effect?.UnloadUIEffect();
        seq?.Stop();
        (role, skill) = (null, null);
    }

    private static bool IsForBeginners => FightUIManager.FightUIType == FightType.FIGHT_TYPE_JUNIOR_SPECIAL;

    private void InitUI()
    {
        role = EntityManager.Instance.EntityRole;
        TakePieces();
        TakeSkill(equippedId);
        if (ConfigHelper<ConfigSerDataSkillBase>.Default[skillId]?.EffectId is { Length: > 0 } effect)
            m_effect = new UIEffectForCore(effect, 1, imgSkill.Object, Vector3.Zero, null);
        if (IsLocked)
        {
            ShowLock();
            return;
        }
        if (skillCfg is { UseMaxNum: > 1 } || skillPos == SkillPos.normal) InitBadge();
        if (IsSkillSlot) InitClearing();
        m_events.Listen<int>(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, OnUseSkill);
        m_events.Listen<int, int>(CoreEvent.FIGHT_SKILL_USE_NUM_BY_ROLE, OnUpdateSkillUseNum);
        m_events.Listen<int>(CoreEvent.FIGHT_CHANGE_SKILL_STATE_BY_ROLE, OnChangeSkillState);
        m_events.Listen<int, int>(CoreEvent.FIGHT_CHANGE_SKILL_BY_ROLE, (_, _) => ShowReplacement());
        m_events.Listen<int>(CoreEvent.FIGHT_CHANGE_CLEAR_BY_ROLE, OnChangeClear);
        m_events.Listen<int>(CoreEvent.FIGHT_CHANGE_TIRED_BY_ROLE, OnChangeTired);
        m_events.Listen<EntityBase>(CoreEvent.ENTITY_BORN, OnBorn);
        m_events.Listen<EntityBase>(CoreEvent.ENTITY_DIE, OnDie);
        if (role is { IsDead: true }) OnDie(role);
    }

    /// <summary>Also shows the skill's state, since events only report changes.</summary>
    private void TakeSkill(int id)
    {
        skillId = id;
        skillCfg = SkillCfgMgr.Instance.FindSkillCfg(skillId, skillLevel);
        skill = role?.GetSkill(skillId, true);
        SpriteManager.Instance.SetImage1(imgSkill, SkillCfgMgr.Instance.GetSkillBaseCfg(skillId)?.Icon);
        inCooldown = true;
        UpdateUseNum(skill?.UseNum ?? 0);
        OnChangeClear(0);
        OnChangeTired(0);
    }

    private void OnUseSkill(int id)
    {
        if (id != skillId) return;
        inCooldown = true;
        if (skillPos == SkillPos.jump)
            CoreDispatcher.DispatchToLua(CoreEvent.C2L_GUIDE_ACHIEVE_JUMP, CoreEvent.C2L_GUIDE_ACHIEVE_JUMP);
        if (skillPos != SkillPos.normal && skill is { hasNextCombo: true }) PromptCombo();
        else StopPrompt();
    }

    private void OnChangeSkillState(int id)
    {
        if (id == skillId) inCooldown = true;
    }

    /// <summary>One skill may replace several, so the changed ids don't tell which buttons change.</summary>
    private void ShowReplacement()
    {
        if (role?.GetMapSkillId(equippedId) is { } shown && shown != skillId) TakeSkill(shown);
        ShowTiredNumber();
    }

    private void OnBorn(EntityBase entity)
    {
        // The hero may have joined the fight dead, or died again during the birth.
        if (entity != role || role.IsDead) return;
        // A hero that was removed and revived has new skills.
        TakeSkill(role.GetMapSkillId(equippedId));
        imgMask.Object.Active = true;
        if (IsSkillSlot) ShowSkillMasks(true);
        else imgMask_1.Active = false;
    }

    private void OnDie(EntityBase entity)
    {
        if (entity != role) return;
        (clickDelay, waitClick) = (0, false);
        StopPrompt();
        imgMask.Object.Active = false;
        imgMask_1.Active = true;
        SetTimer(0, false);
        if (IsSkillSlot) ShowSkillMasks(false);
    }
}
