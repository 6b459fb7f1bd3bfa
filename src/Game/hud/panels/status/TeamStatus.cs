/// <summary>A panel with a card for each player of a fight with two teams. The server's messages name the players.</summary>
public abstract class TeamStatus<T> : Singleton<T> where T : TeamStatus<T>, new()
{
    private readonly FightPanel m_panel;

    private protected TeamStatus(string url) => m_panel = new FightPanel(url);

    private protected EventScope Events { get; } = new();

    /// <summary>Cards by player id.</summary>
    private protected Dictionary<long, PlayerInfo> m_allPlayerInfo { get; } = [];

    public void Load() => m_panel.Load(static () => FightMainUI.Instance.sceneObject, panel =>
    {
        m_allPlayerInfo.Clear();
        var players = (ScenesManager.Instance.currentScene as SceneFight)?.Players ?? [];
        ShowPlayers(panel, [.. players.WithoutGaps().Where(static player => !FightHelper.IsPet(player))]);
        Events.Listen<long, float, float>(CoreEvent.FIGHT_CHANGE_HP_ARMOR, HpOrArmorChange);
        Events.Listen<long, float>(CoreEvent.FIGHT_CHANGE_EXTRA_HP, ExtraHpChange);
        // Players may come back into the fight, and the server may report a death without a hit.
        Events.Listen<EntityBase>(CoreEvent.ENTITY_BORN, ShowFighter);
        Events.Listen<EntityBase>(CoreEvent.ENTITY_DIE, ShowFighter);
    });

    public void Destroy()
    {
        Events.Clear();
        m_allPlayerInfo.Clear();
        m_panel.Destroy();
    }

    private protected abstract void ShowPlayers(SceneObject panel, List<p_player> players);

    private protected static bool IsRole(p_player player) => player.role_id == Global.Instance.roleId;

    private protected void Show(SceneObject slot, p_player? player)
    {
        if (player is not null) m_allPlayerInfo[player.role_id] = new PlayerInfo(slot, player);
    }

    private protected virtual PlayerInfo? InfoOf(long gid) => m_allPlayerInfo.GetValueOrDefault(gid);

    private void ShowFighter(EntityBase fighter) => InfoOf(fighter.gid)?.ShowFighter(fighter);

    private void HpOrArmorChange(long gid, float hp, float armor) => InfoOf(gid)?.SetHpAndArmor(hp, armor);

    private void ExtraHpChange(long gid, float rate) => InfoOf(gid)?.SetExtraHp(rate);
}
