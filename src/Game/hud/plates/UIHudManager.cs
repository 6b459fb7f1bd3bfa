/// <summary>
/// Access to everything that floats over the scene: plates, numbers and arrows. A plate is found by the object that it floats
/// over; calls for an object without a plate do nothing.
/// </summary>
[ForScripts]
public sealed class UIHudManager : Singleton<UIHudManager>
{
    private static readonly bool resets = GameReset.Join(static () =>
        (m_kSceneCamera, m_camHudCamera, m_camHudCameraInit) = (null, null, false));

    private static Camera? m_kSceneCamera;
    private static Camera? m_camHudCamera;

    /// <summary>Converts from the screen to the interface's space; computed once.</summary>
    private static bool m_camHudCameraInit;
    private static Vector3 m_camHudCameraStart;
    private static Vector3 m_camHudCameraStep;

    private bool m_bInitState;

    public UIHudManager()
    {
        CoreDispatcher.AddEventListener<object>(CoreEvent.NPC_TASK_STATE, NpcTaskState);
        CoreDispatcher.AddEventListener<object>(CoreEvent.SET_NICK_NAME, NickName);
    }

    public bool IsActive { get; private set; }

    public void InitHud(Camera camera, bool active)
    {
        (m_kSceneCamera, m_bInitState) = (camera, active);
        OnHudLoaded(ViewTree.HudCanvas!);
    }

    public void OnHudLoaded(SceneObject root)
    {
        HudViewTree.Init(root);
        m_camHudCamera = ViewTree.UICamera;
        Hud.InitPlayerHud(root, m_kSceneCamera!);
        FightHud.InitFightHud(root, m_kSceneCamera!);
        FightTipsHud.InitFightTipsHud(root, m_kSceneCamera!);
        IsActive = m_bInitState;
    }

    public void SetActive(bool isActive) => IsActive = isActive;

    public HudElement? AddHud(SceneObject? target, int[]? display, HUD_TEAM_TYPE teamType, HUD_POWER_TYPE powerType, string? name,
        Vector3 heightOffset, Color colour, float hp, float mp, int level, int vip, int titleId, int teamJob, int playerState,
        string? gangName, long gid)
    {
        if (target is null) return null;
        var plate = Hud.AddHudElement(target, display, teamType, powerType);
        Hud.InitHudElement(target, name, heightOffset, colour, hp, mp, level, vip, titleId, teamJob, playerState, gangName, gid);
        if (powerType == HUD_POWER_TYPE.NPC && ScenesManager.Instance.currHudSceneType == HUD_SCENE_TYPE.MAIN)
            CoreDispatcher.DispatchToLua(CoreEvent.C2L_GET_NPC_TASK_STATE);
        return plate;
    }

    public void RemoveHud(SceneObject? target) => Hud.RemoveHudElement(target);

    public void UpdateHudRoleInfo(SceneObject? target, Color colour, float hp, float mp, int level, string? name, int vip,
        int titleId, int teamJob, int playerState, string? gangName, long gid) =>
        Hud.UpdateHudRoleInfo(target, colour, hp, mp, level, name, vip, titleId, teamJob, playerState, gangName, gid);

    public void ShowChatTips(SceneObject? target, string text, Hud.OnBtnClickDelegate? callback, object?[]? parameters) =>
        Hud.Find(target)?.ShowChatTips(text, callback, parameters);

    public void HideChatTips(SceneObject? target) => Hud.Find(target)?.HideChatTips();

    public void SetHudShow(SceneObject? target, bool isShow) => Hud.Find(target)?.SetActive(isShow);

    public void SetBuffIconList(SceneObject? target, List<BuffDataForLua>? buffs) => Hud.Find(target)?.SetBuffIconList(buffs);

    public void SetCountTime(SceneObject? target, int seconds, string format) => Hud.Find(target)?.SetTimeCount(seconds, format);

    public void StopCountTime(SceneObject? target) => Hud.Find(target)?.StopCountTime();

    public void SetGangName(SceneObject? target, string? gangName, Color colour) =>
        Hud.Find(target)?.SetGangName(gangName, colour);

    /// <param name="path">The template of the slider; empty for the default one.</param>
    public void ShowSlider(SceneObject? target, float value, string text, string path) =>
        Hud.Find(target)?.AddSlider(value, text, path);

    public void HideSlider(SceneObject? target) => Hud.Find(target)?.DelSlider();

    public void ShowHP(SceneObject? target, float value) => Hud.Find(target)?.ShowHP(value);

    public void ShowExtraHP(SceneObject? target, float value) => Hud.Find(target)?.ShowExtraHP(value);

    public void AddNameStateImage(SceneObject? target, string state) => Hud.Find(target)?.AddNameStateImage(state);

    public void RemoveNameStateImage(SceneObject? target, string state) => Hud.Find(target)?.RemoveNameStateImage(state);

    public void AddTreasureZoneEffect(SceneObject? target, string effect, int num) =>
        Hud.Find(target)?.AddTreasureZoneEffect(effect, num);

    public void RemoveTreasureZoneEffect(SceneObject? target, string effect, int num) =>
        Hud.Find(target)?.RemoveTreasureZoneEffect(effect, num);

    public void SetNpcTaskState(SceneObject? target, int taskState) => Hud.SetNPCTaskTag(target, taskState);

    public void SetNickName(SceneObject? target, int titleId) => Hud.Find(target)?.SetNickName(titleId);

    /// <summary>Does nothing: plates have no sign for it.</summary>
    public void SetBattleState(SceneObject? target, int state) { }

    public void AddHurtHud(SceneObject? target, int value, float height, ConfigSerDataHud? config, EntityBase? attacker,
        HUD_UPDATE_CONFIG_CONTENT secondType)
    {
        if (target is not null) FightHud.AddFightHudElement(target, value, height, config, attacker, secondType);
    }

    /// <summary>Points at enemies outside the picture.</summary>
    public void HudMonsterTips() => FightTipsHud.HudMonsterTips();

    /// <summary>Points the way to the next enemies when no monster is left.</summary>
    public void HudGoTips() => FightTipsHud.HudGoTips();

    /// <summary>Does nothing: plates follow their objects by themselves.</summary>
    public void UpdateHudPosition(float dt) { }

    /// <summary>Converts a point of the scene to the interface's space.</summary>
    public static Vector3 WorldPosToScreenPos(Vector3 point)
    {
        if (!m_kSceneCamera.Exists() || !m_camHudCamera.Exists()) return Vector3.Zero;
        if (!m_camHudCameraInit)
        {
            m_camHudCameraStart = m_camHudCamera.ScreenToWorld(Vector3.Zero);
            m_camHudCameraStep = m_camHudCamera.ScreenToWorld(Vector3.One) - m_camHudCameraStart;
            m_camHudCameraInit = true;
        }
        return m_camHudCameraStart + m_kSceneCamera.WorldToScreen(point) * m_camHudCameraStep;
    }

    /// <summary>Whether a point lies within the picture's edges, in front of the scene's camera or behind it.</summary>
    public static bool InCanLookArea(Vector3 point) =>
        m_kSceneCamera.Exists() && m_kSceneCamera.WorldToViewport(point) is { X: > 0 and < 1, Y: > 0 and < 1 };

    private void NpcTaskState(object? param)
    {
        if (param is NpcTaskParam task && ScenesManager.Instance.currentScene?.GetLocalEntityByConfigId(task.npcId) is { } entity)
            SetNpcTaskState(entity.hudPoint, task.taskState);
    }

    /// <summary>
    /// Sets the title of a scripts' entity. The text holds three numbers: the entity's module, its id and the title.
    /// </summary>
    private void NickName(object? param)
    {
        if (param?.ToString()?.Split('_') is not [var module, var self, var title]) return;
        if (!int.TryParse(module, out var moduleId) || !int.TryParse(self, out var selfId)
            || !int.TryParse(title, out var titleId)) return;
        if (SceneDynamicEntityManager.Instance.GetEntityBase(moduleId, selfId) is not { } entity) return;
        // Every later change of the entity sets the plate's title from its data.
        entity.entityData.titles = [titleId];
        SetNickName(entity.hudPoint, titleId);
    }
}
