/// <summary>The panel for two teams of up to three players.</summary>
public sealed class FightStatusForGVG() : TeamStatus<FightStatusForGVG>("Prefab/UI/ModuleItem/FightStatusForGVG")
{
    private static readonly string[] Others = ["teamer1", "teamer2"];

    private protected override void ShowPlayers(SceneObject panel, List<p_player> players)
    {
        var role = players.Find(IsRole);
        // Without the hero among the players, camp 0 counts as the own side.
        var camp = role?.camp ?? 0;
        var myTeam = panel.Find("MyTeam")!;
        Show(myTeam.Find("Self")!, role);
        ShowOthers(myTeam, players.Where(player => player.camp == camp && player != role));

        var enemyTeam = panel.Find("EnemyTeam")!;
        List<p_player> enemies = [.. players.Where(player => player.camp != camp)];
        // Without an enemy whose camp_job is 1 this is null, and the filter below then keeps all
        // enemies. Of three, the first two get the slots "teamer1" and "teamer2", and the third
        // gets none, because Zip stops there.
        var leader = enemies.Find(static enemy => enemy.camp_job == 1);
        Show(enemyTeam.Find("leader")!, leader);
        ShowOthers(enemyTeam, enemies.Where(enemy => enemy != leader));
    }

    private void ShowOthers(SceneObject team, IEnumerable<p_player> players)
    {
        foreach (var (slot, player) in Others.Zip(players)) Show(team.Find(slot)!, player);
    }
}
