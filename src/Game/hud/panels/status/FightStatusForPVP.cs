/// <summary>The panel for one player against one.</summary>
public sealed class FightStatusForPVP() : TeamStatus<FightStatusForPVP>("Prefab/UI/ModuleItem/FightStatusForPVP")
{
    private const float Seconds = 1;

    private PlayerInfo? self;
    private PlayerInfo? enemy;

    private protected override void ShowPlayers(SceneObject panel, List<p_player> players)
    {
        self = Card("Self", players.Find(IsRole));
        // With several others in the list, the last one gets the card. A missing player leaves the
        // field null.
        enemy = Card("Enemy", players.FindLast(static player => !IsRole(player)));

        PlayerInfo? Card(string slot, p_player? player) =>
            player is null ? null : new PlayerInfo(panel.Find(slot)!, player, Seconds);
    }

    /// <summary>
    /// An id other than the hero's leads to the enemy's card without a comparison, so the result is
    /// null only if that side has no player.
    /// </summary>
    private protected override PlayerInfo? InfoOf(long gid) => gid == Global.Instance.roleId ? self : enemy;
}
