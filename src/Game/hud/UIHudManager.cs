/// <summary>All that floats over the world: plates, numbers and arrows. A plate belongs to the object that it hangs on.</summary>
[ForScripts]
public sealed class UIHudManager : Singleton<UIHudManager>
{
    // Gap: plates, numbers and arrows.

    public void InitHud(Camera camera, bool active) { }

    public void SetActive(bool isActive) => IsActive = isActive;

    /// <summary>
    /// False until SetActive(true) is called; the private setter leaves outside code no other way
    /// to change it.
    /// </summary>
    public bool IsActive { get; private set; }

    /// <summary>
    /// Level, vip, titleId, teamJob and playerState are five ints in a row, so two swapped
    /// arguments still compile. The result may be null, and later calls such as RemoveHud or ShowHP
    /// take the target instead of it.
    /// </summary>
    [NotForScripts]
    public object? AddHud(SceneObject? target, int[]? display, HUD_TEAM_TYPE teamType, HUD_POWER_TYPE powerType, string? name,
        Vector3 heightOffset, Color colour, float hp, float mp, int level, int vip, int titleId, int teamJob, int playerState,
        string? gangName, long gid) => null;

    public void RemoveHud(SceneObject? target) { }

    /// <summary>
    /// Has no display, team type, power type or height offset, so a change of these can't be passed
    /// here. Unlike in AddHud, the name follows the level, and the four ints after it can be
    /// swapped without a compiler error.
    /// </summary>
    public void UpdateHudRoleInfo(SceneObject? target, Color colour, float hp, float mp, int level, string? name, int vip, int titleId,
        int teamJob, int playerState, string? gangName, long gid)
    {
    }

    /// <summary>
    /// The callback's delegate type takes the parameters as one array that may be null, so a
    /// handler has to check it before it reads an entry.
    /// </summary>
    public void ShowChatTips(SceneObject? target, string text, Hud.OnBtnClickDelegate? callback, object?[]? parameters) { }

    public void HideChatTips(SceneObject? target) { }

    public void SetHudShow(SceneObject? target, bool isShow) { }

    public void SetBuffIconList(SceneObject? target, List<BuffDataForLua>? buffs) { }

    public void SetCountTime(SceneObject? target, int seconds, string format) { }

    public void StopCountTime(SceneObject? target) { }

    public void SetGangName(SceneObject? target, string? gangName, Color colour) { }

    /// <param name="path">The slider's template; empty for the usual one.</param>
    public void ShowSlider(SceneObject? target, float value, string text, string path) { }

    public void HideSlider(SceneObject? target) { }

    public void ShowHP(SceneObject? target, float value) { }

    public void ShowExtraHP(SceneObject? target, float value) { }

    public void AddNameStateImage(SceneObject? target, string state) { }

    public void RemoveNameStateImage(SceneObject? target, string state) { }

    public void AddTreasureZoneEffect(SceneObject? target, string effect, int num) { }

    public void RemoveTreasureZoneEffect(SceneObject? target, string effect, int num) { }

    public void SetNpcTaskState(SceneObject? target, int taskState) { }

    public void SetNickName(SceneObject? target, int titleId) { }

    public void SetBattleState(SceneObject? target, int state) { }

    /// <summary>
    /// The arguments have the order of FightHud.AddFightHudElement, which reads the target's
    /// position without a null check and shows nothing for a null config unless secondType is
    /// DROP_EXP_TEXT.
    /// </summary>
    [NotForScripts]
    public void AddHurtHud(SceneObject? target, int value, float height, ConfigSerDataHud? config, EntityBase? attacker,
        HUD_UPDATE_CONFIG_CONTENT secondType)
    {
    }

    /// <summary>Points at enemies out of sight, and where to go.</summary>
    public void HudMonsterTips() { }

    public void HudGoTips() { }

    /// <summary>
    /// FightHud.AddFightHudElement uses the result as a number's starting point and subtracts the
    /// attacker's point from the target's for its direction, so all results must share one
    /// coordinate system.
    /// </summary>
    public static Vector3 WorldPosToScreenPos(Vector3 point) => default;

    /// <summary>Whether the scene's camera sees a point.</summary>
    public static bool InCanLookArea(Vector3 point) => true;
}
