/*
 * Holds the life cycle of the panel and passes fight events on to the heads, the boss's bar and
 * the speech bubbles. Load leads to LoadCompleted, which finds the widgets, reads the teams, draws
 * them and only then starts to listen, so handlers meet a complete panel. Destroy removes the
 * listeners first and then takes the pieces down. The chat sets m_hideLeft, which both ShowSides
 * and ShowTarget read.
 */
using System.Globalization;

/// <summary>
/// The panel for fights against monsters: the hero and friends on the left, enemy players on the right, and a boss between them.
/// </summary>
public sealed partial class FightStatusForPVE : Singleton<FightStatusForPVE>
{
    /// <summary>The chat's state in which it covers the left side.</summary>
    private const int ChatOpen = 1;

    private readonly EventScope m_events = new();
    private readonly FightPanel m_panel = new("Prefab/UI/ModuleItem/FightStatusForPVE");
    /// <summary>
    /// Taken once on loading. If it is null, ShowRole leaves head 0 as it is.
    /// </summary>
    private EntityRole? roleEntity;
    private bool m_hideLeft;

    public void Load() => m_panel.Load(static () => FightMainUI.Instance.sceneObject, LoadCompleted);

    public void Destroy()
    {
        m_events.Clear();
        // A recovery runs on a timer of its own, so it is stopped before the reference is dropped.
        _roleArmor?.Stop();
        _targetArmor?.Stop();
        (_roleArmor, _targetArmor, targetEntity) = (null, null, null);
        headList = [];
        DestroyWords();
        m_panel.Destroy();
    }

    private void LoadCompleted(SceneObject panel)
    {
        // Comes before InitRoleInfo, which shows this entity's armor.
        roleEntity = EntityManager.Instance.EntityRole;
        m_hideLeft = false;
        InitRoleInfo(panel);
        InitTargetInfo(panel.Find("Target")!);
        var players = TakeTeams();
        UpdatePlayerListInfo();
        // ResetPetAwait only reads the dictionary; adding an owner during this loop would make the
        // enumeration throw.
        foreach (var owner in petDataDic.Keys) ResetPetAwait(owner);
        m_events.Listen<int>(CoreEvent.FIGHT_LEVEL_UP, _ => ShowRole());
        m_events.Listen<EntityBase>(CoreEvent.ENTITY_BORN, OnShowTargetStatus);
        m_events.Listen<EntityBase>(CoreEvent.ENTITY_DIE, OnHideTargetStatus);
        m_events.Listen<long, float>(CoreEvent.FIGHT_CHANGE_HP, OnPlayerHpChange);
        m_events.Listen<long, float>(CoreEvent.FIGHT_CHANGE_MP, OnPlayerHpChange);
        m_events.Listen<long, float>(CoreEvent.FIGHT_CHANGE_ARMOR, OnArmorChange);
        m_events.Listen<object>(CoreEvent.MAIN_VIEW_CHAT, OnChangeChatStatus);
        m_events.Listen<long>(CoreEvent.FIGHT_BUFF_ICON_LIST_CHANGE, OnBuffIconListChange);
        m_events.Listen<p_player[]>(CoreEvent.FIGHT_JOIN_PLAYER, OnJoinPlayer);
        m_events.Listen<long>(CoreEvent.FIGHT_OFFLINE_PLAYER, OnOfflinePlayer);
        m_events.Listen<long>(CoreEvent.FIGHT_EXIT_PLAYER, OnExitPlayer);
        // Call the scripts last, since they may leave the fight.
        ReportTeams(players);
    }

    private void OnPlayerHpChange(long gid, float rate)
    {
        // Serves HP and MP alike and ignores the rate, since SetBars reads both values from the
        // entity.
        if (EntityManager.Instance.GetUpdateEntity(gid) is not { } entity) return;
        UpdatePlayerInfo(entity);
        if (targetEntity == entity) ShowFirstTarget();
    }

    private void OnArmorChange(long id, float rate)
    {
        // Both get the event, and each compares the id with its own owner.
        _roleArmor?.OnArmorChange(id, rate);
        _targetArmor?.OnArmorChange(id, rate);
    }

    /// <summary>Fighters without buff icons on this panel show them on their plates.</summary>
    private void OnBuffIconListChange(long gid)
    {
        var entity = EntityManager.Instance.GetUpdateEntity(gid);
        // The boss comes first, then the heads. The hero's head is left out, so his buffs go on to
        // the last case, where a missing entity passes the pattern too and needs the null check in
        // the call.
        if (targetEntity is not null && gid == targetEntity.GID) m_targetBuffs?.SetBuffIconList(entity?.GetBuffIconList());
        else if (HeadOf(gid) is { } head && head != headList[0]) head.Buffs.SetBuffIconList(entity?.GetBuffIconList());
        else if (entity?.entityData.display is null or [1, ..]) entity?.SetHudBuffIconList();
    }

    private void OnChangeChatStatus(object? obj)
    {
        if (FightMainUI.ChatState(obj) is not { } state) return;
        m_hideLeft = state == ChatOpen;
        ShowSides();
        ShowTarget();
    }
}
