/*
 * Turns the values of one plate into visible parts. Most setters store their value in
 * `m_hudElementData` through `IsNew`; if it counts as new, they take the matching part from the
 * pool with `Take` and fill it, or give it back with `RemoveHudElement`. Both mark the rows as
 * stale, so they are arranged at the next `SetPosition`. `SetKind` must come first, since the
 * setters read the kind and the team to choose parts. A full fill runs between `SetInit(false)`
 * and `SetInit(true)`.
 */
namespace UIHud;

/// <summary>The plate's content. A part is changed only if its value is new, or while the plate is being filled.</summary>
public sealed partial class HudElement
{
    private readonly HudElementData m_hudElementData = new();

    internal float HpRate => m_hudElementData.hp;

    /// <summary>
    /// Read at each call, so a change of scene shows on the plate only when a setter runs again and
    /// gets past its checks.
    /// </summary>
    private static bool IsInCity => ScenesManager.Instance.currHudSceneType == HUD_SCENE_TYPE.MAIN;

    /// <summary>
    /// Only stores the kind. Parts that the plate already holds stay until a setter replaces or
    /// removes them.
    /// </summary>
    public void SetKind(int[] display, HUD_TEAM_TYPE teamType, HUD_POWER_TYPE powerType) =>
        (m_hudElementData.display, m_hudElementData.teamType, m_hudElementData.powerType) = (display, teamType, powerType);

    /// <summary>Called with false before the plate is filled, and with true afterwards.</summary>
    public void SetInit(bool isInit) => m_hudElementData.isInit = isInit;

    public void SetPlayerName(string? name, Color colour)
    {
        var data = m_hudElementData;
        if (data.powerType == HUD_POWER_TYPE.DROP)
        {
            SetDropName(name);
            return;
        }
        // `SetGangName` gets the same colour and stores it.
        if (!IsNew(ref data.name, name ?? "") && data.color == colour) return;
        if (data.ShowsName)
            Take<HudElementName>(HUD_UPDATE_ELEMENT.NAME).SetPlayerName(name, colour, data.powerType == HUD_POWER_TYPE.PET);
        else RemoveHudElement(HUD_UPDATE_ELEMENT.NAME);
    }

    /// <summary>
    /// Shares the held name with `SetPlayerName`, but has no colour, so a new colour alone changes
    /// nothing on a drop's plate.
    /// </summary>
    public void SetDropName(string? name)
    {
        if (!IsNew(ref m_hudElementData.name, name ?? "")) return;
        if (m_hudElementData.ShowsName) Take<HudElementDropName>(HUD_UPDATE_ELEMENT.DROP_NAME).SetDropName(name);
        else RemoveHudElement(HUD_UPDATE_ELEMENT.DROP_NAME);
    }

    public void SetVIP(int vip)
    {
        if (IsNew(ref m_hudElementData.vip, vip) && vip > 0 && IsInCity && m_hudElementData.IsHero)
            Take<HudElementName>(HUD_UPDATE_ELEMENT.NAME).SetVIP(vip);
    }

    /// <summary>A plate gets its bar with the first loss of HP or the first extra HP, and keeps it.</summary>
    public void SetHpImage(float hp, float extra)
    {
        var data = m_hudElementData;
        var hasBar = HpBar() is not null;
        // Without extra HP, a bar is added only for HP strictly between 0 and 1: 0.6 adds one, 1
        // and 0 don't. Extra HP of 0.2 adds one even at full HP.
        if (extra <= 0 && (hasBar || hp is <= 0 or >= 1)) return;
        var isShown = data.ShowsHp && (!IsInCity || (ScenesManager.Instance.IsInDragonSafe && data.IsMonster));
        if (!isShown)
        {
            RemoveHudElement(HUD_UPDATE_ELEMENT.HERO_HP);
            RemoveHudElement(HUD_UPDATE_ELEMENT.MONSTER_HP);
            return;
        }
        var bar = Take<HudElementHp>(data.IsMonster ? HUD_UPDATE_ELEMENT.MONSTER_HP : HUD_UPDATE_ELEMENT.HERO_HP);
        bar.SetHpImage(data.teamType, data.ShowsMp);
        // A bar just taken from the pool still has its last plate's content. It gets all values
        // here, because the setters skip values that haven't changed.
        if (hasBar) return;
        bar.SetHudHpValue(hp);
        bar.SetHudMpValue(data.mp);
        (bar as HudElementHeroHp)?.SetExtraHP(data.extraHP);
    }

    public void SetHudHpValue(float hp)
    {
        if (IsNew(ref m_hudElementData.hp, hp)) HpBar()?.SetHudHpValue(hp);
    }

    /// <summary>Shows HP as a fraction, and adds the bar if it is missing.</summary>
    public void ShowHP(float hp)
    {
        // -1 counts as no extra HP. The bar has to exist before the next call, which stores the
        // value and passes it on only to an existing bar.
        SetHpImage(hp, -1);
        SetHudHpValue(hp);
    }

    public void SetHudMpValue(float mp)
    {
        if (IsNew(ref m_hudElementData.mp, mp)) HpBar()?.SetHudMpValue(mp);
    }

    public void ShowExtraHP(float extra)
    {
        if (IsNew(ref m_hudElementData.extraHP, extra)) (HpBar() as HudElementHeroHp)?.SetExtraHP(extra);
    }

    public void SetNickName(int titleId)
    {
        if (!IsNew(ref m_hudElementData.titleId, titleId)) return;
        if (titleId > 0) Take<HudElementNickName>(HUD_UPDATE_ELEMENT.NICK_NAME).SetNickName(titleId);
        else RemoveHudElement(HUD_UPDATE_ELEMENT.NICK_NAME);
    }

    public void SetGangName(string? name, Color colour)
    {
        // The single `|` runs both calls. With `||`, a new name would leave the old colour stored.
        var isNew = IsNew(ref m_hudElementData.gangName, name ?? "") | IsNew(ref m_hudElementData.color, colour);
        if (!isNew) return;
        if (!string.IsNullOrEmpty(name)) Take<HudElementGangName>(HUD_UPDATE_ELEMENT.GANG_NAME).SetGangName(name, colour);
        else RemoveHudElement(HUD_UPDATE_ELEMENT.GANG_NAME);
    }

    public void SetTeamer(int teamJob)
    {
        if (!IsNew(ref m_hudElementData.teamJob, teamJob)) return;
        if (teamJob == 1 && IsInCity && m_hudElementData.IsHero) Take<HudElementTeamer>(HUD_UPDATE_ELEMENT.TEAMER).SetTeamer();
        else RemoveHudElement(HUD_UPDATE_ELEMENT.TEAMER);
    }

    public void SetNPCTaskTag(int taskTag)
    {
        if (!IsNew(ref m_hudElementData.taskTag, taskTag)) return;
        if (taskTag > 0 && IsInCity && m_hudElementData.powerType == HUD_POWER_TYPE.NPC)
            Take<HudElementNpcTaskTag>(HUD_UPDATE_ELEMENT.NPC_TASK_TAG).SetNPCTaskTag(taskTag);
        else RemoveHudElement(HUD_UPDATE_ELEMENT.NPC_TASK_TAG);
    }

    /// <summary>Shows buffs in fights, except for heroes and bosses, whose buffs the panels show.</summary>
    public void SetBuffIconList(List<BuffDataForLua>? buffs)
    {
        // The range relies on the order of the enum's values and includes both ends. Other plates
        // return before any part is taken or removed.
        if (IsInCity || m_hudElementData.powerType is < HUD_POWER_TYPE.PARTNER or > HUD_POWER_TYPE.ELITE) return;
        if (buffs is { Count: > 0 }) Take<HudElementBuffIconList>(HUD_UPDATE_ELEMENT.BUFF_ICON_LIST).SetBuffIconList(buffs);
        else RemoveHudElement(HUD_UPDATE_ELEMENT.BUFF_ICON_LIST);
    }

    public void SetTimeCount(int seconds, string format)
    {
        if (seconds > 0) Take<HudElementTimeCount>(HUD_UPDATE_ELEMENT.TIME_COUNT).SetTimeCount(seconds, format);
        else StopCountTime();
    }

    public void StopCountTime() => RemoveHudElement(HUD_UPDATE_ELEMENT.TIME_COUNT);

    public void ShowChatTips(string text, Hud.OnBtnClickDelegate? callback, object?[]? parameters) =>
        Take<HudElementNpcChat>(HUD_UPDATE_ELEMENT.NPC_CHAT).ShowChatTips(text, callback, parameters);

    public void HideChatTips() => RemoveHudElement(HUD_UPDATE_ELEMENT.NPC_CHAT);

    /// <summary>
    /// No value is held for the slider, so each call reaches the part, even with the same
    /// arguments.
    /// </summary>
    public void AddSlider(float value, string text, string path) =>
        Take<HudElementSlider>(HUD_UPDATE_ELEMENT.SLIDER).AddSlider(value, text, path);

    public void DelSlider() => RemoveHudElement(HUD_UPDATE_ELEMENT.SLIDER);

    public void AddNameStateImage(string state) => Take<HudElementName>(HUD_UPDATE_ELEMENT.NAME).AddStateImage(state);

    public void RemoveNameStateImage(string state) => Take<HudElementName>(HUD_UPDATE_ELEMENT.NAME).RemoveStateImage(state);

    public void AddTreasureZoneEffect(string effect, int count) =>
        Take<HudElementTreasureZone>(HUD_UPDATE_ELEMENT.TREASURE_ZONE).AddEffect(m_playerTarget.Name, effect, count);

    public void RemoveTreasureZoneEffect(string effect, int count)
    {
        // Looks the part up instead of using `Take`, which would add one just to remove an effect
        // from it. The rows must therefore be marked as stale by hand.
        if (GetHudElement(HUD_UPDATE_ELEMENT.TREASURE_ZONE) is not HudElementTreasureZone chest) return;
        isStale = true;
        chest.RemoveEffect(effect, count);
    }

    private HudElementHp? HpBar() =>
        (HudElementHp?)(m_elementDic[(int)HUD_UPDATE_ELEMENT.HERO_HP] ?? m_elementDic[(int)HUD_UPDATE_ELEMENT.MONSTER_HP]);

    /// <summary>
    /// Stores the value and tells whether the part must be updated. With 0.5 held, another 0.5
    /// gives false once the plate is filled, but true during the fill, when parts may not match the
    /// held values.
    /// </summary>
    private bool IsNew<T>(ref T held, T value)
    {
        if (m_hudElementData.isInit && EqualityComparer<T>.Default.Equals(held, value)) return false;
        held = value;
        return true;
    }
}
