using System.Globalization;
using UIExtend;

/// <summary>
/// The panel of a fight: the hero's buttons, the pause button and the remaining time, with a second panel for the fighters.
/// Whether auto-fight is on outlasts the panel.
/// </summary>
public sealed partial class FightMainUI : Singleton<FightMainUI>
{
    public static string url = "Prefab/UI/ModulePanel/UIFight";

    /// <summary>The scripts' value for a closed chat, which leaves the buttons in place.</summary>
    private const int ChatClosed = 2;
    private const float RoomForChat = 500;
    private const float SlideSeconds = 0.2f;

    private readonly EventScope m_events = new();
    private readonly FightPanel m_panel = new(url);

    /// <summary>The hero that the panel was built for; null while there is none.</summary>
    private EntityRole? entityRole;
    private CustomDataFightMake? fightMake;
    private SceneObject? goPause;

    /// <summary>Loads the panel with the fighters; `FightStatusUIDestory` destroys it.</summary>
    internal Action? LoadFightStatusUI { get; set; }

    internal Action? FightStatusUIDestory { get; set; }

    /// <summary>Whether the countdown is in the middle of the screen instead of next to the pause button.</summary>
    internal bool midTimerShow { get; set; }

    internal SceneObject? sceneObject => m_panel.sceneObject;

    public void Load() => m_panel.Load(static () => ViewTree.MainUICanvas, LoadCompleted);

    /// <summary>Destroys the panel. A second call does nothing.</summary>
    public void Destroy()
    {
        if (sceneObject is { } panel) GameLogManager.Instance.Log(GameLogDefine.Default, $"FightMainUI Destroy {panel.Name}");
        m_events.Clear();
        foreach (var button in btnSkillDic.Values) button?.DestroyNow();
        btnSkillDic.Clear();
        if (entityRole is not null) FightStatusUIDestory?.Invoke();
        entityRole = null;
        timerPause.StopTimer();
        m_effect?.UnloadUIEffect();
        m_effect = null;
        m_panel.Destroy();
    }

    public void ShowView(bool isShow)
    {
        if (sceneObject.Exists()) sceneObject.Active = isShow;
    }

    /// <summary>Builds the panel for the hero; without a hero, waits until there is one.</summary>
    public void InitFightMainUI(EntityRole? role)
    {
        if (entityRole is not null) return;
        m_events.Clear();
        if (role is null)
        {
            m_events.Listen<EntityBase>(CoreEvent.ENTITY_BORN, OnBornEntityRole);
            return;
        }
        entityRole = role;
        fightMake = ScenesManager.Instance.fightMake;
        InitHangData(role);
        InitSkillUI(role);
        sceneObject!.Find("Combo")!.Add<FightCombo>();
        InitTimerUI();
        InitPauseTimer();
        m_events.Listen<EntityBase>(CoreEvent.ENTITY_BORN, OnBornAgain);
        m_events.Listen<int>(CoreEvent.FIGHT_USE_SKILL_BY_ROLE, OnUseSkill);
        m_events.Listen<object>(CoreEvent.MAIN_VIEW_CHAT, OnChangeChatStatus);
        m_events.Listen<object>(CoreEvent.FIGHT_MAIN_UI_TIME_STRING, OnChangeTimeString);
        // Last, since it tells the scripts of the teams, and they may leave the fight then.
        LoadFightStatusUI?.Invoke();
    }

    /// <summary>The state of the chat panel from the scripts; null unless it is a whole number.</summary>
    internal static int? ChatState(object? state) =>
        int.TryParse(Convert.ToString(state, CultureInfo.InvariantCulture), NumberStyles.AllowLeadingSign,
            CultureInfo.InvariantCulture, out var number) ? number : null;

    private void LoadCompleted(SceneObject panel)
    {
        if (FightSpeedDebugController.IsOn) panel.Add<FightSpeedDebugController>();
        InitFightMainUI(EntityManager.Instance.EntityRole);
    }

    private void OnBornEntityRole(EntityBase entity)
    {
        if (EntityManager.Instance.EntityRole is { } role) InitFightMainUI(role);
    }

    /// <summary>Moves the buttons below the screen's edge while the chat is open.</summary>
    private void OnChangeChatStatus(object? obj)
    {
        if (ChatState(obj) is not { } state) return;
        var isClosed = state == ChatClosed;
        goPause!.Active = isClosed;
        skillButtonsTf!.TweenAnchoredY(isClosed ? m_buttonsY : m_buttonsY - RoomForChat, SlideSeconds).Unscaled();
    }

    private void OnClickPauseBtn(SceneObject target, UiEvent? data)
    {
        int[] fight = [ScenesManager.Instance.GetCurrentSceneID(), (int)FightUIManager.FightUIType];
        CoreDispatcher.DispatchToLua(CoreEvent.C2L_WINDOW_EVENT_SHOW_WINDOW, ModulePanelID.FIGHT_PAUSE_PANEL, fight);
    }
}
