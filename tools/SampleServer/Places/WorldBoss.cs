using Client;

namespace SampleServer;

/// <summary>
/// 石狮王: one boss that all players share. Each fights it alone and reports the damage; the server tells all the health left.
/// </summary>
internal sealed class WorldBoss(DesignTables tables, Maps maps, FightHall fights)
{
    private const int Map = 1009, Stage = 2014, Npc = 33;
    private const int Health = 60_000, HarmOfOthers = 90, Rest = 10, Rhythm = 2;

    /// <summary>The most damage that an attacker is believed in a second.</summary>
    private const int MostHarm = 6_000;

    private readonly List<Player> attackers = [];

    /// <summary>What each attacker has reported since the last tick.</summary>
    private readonly Dictionary<Player, int> harms = [];
    private int health = Health, seconds, risesAt;

    public void AddRules(RuleBook book)
    {
        maps.Arrived += player =>
        {
            if (player.Map == Map)
                player.Send(new m_world_boss_info_toc { boss_npc_id = Npc, boss_hp = health, boss_max_hp = Health });
        };
        book.On<m_world_boss_attack_tos>((player, _) =>
        {
            if (health == 0 || fights.FindGround(player, Stage) is not { } ground) return;
            attackers.Add(player);
            fights.Begin(player, new SoloFight(ground, tables, player, SoloFight.WorldBoss));
        });
        book.On<m_world_boss_client_harm_sync_tos>((player, report) =>
        {
            var before = harms.GetValueOrDefault(player);
            // Reports after the boss has fallen would keep it down.
            var counts = health > 0 && attackers.Contains(player) && report.harm > 0 && report.harm <= MostHarm - before;
            player.Send(new m_world_boss_client_harm_sync_toc { succ = counts });
            if (!counts) return;
            harms[player] = before + report.harm;
            TakeDamage(report.harm);
            SendHealth();
        });
    }

    /// <summary>Runs once a second. Other players hurt the boss too, and a beaten boss rises again.</summary>
    public void Tick()
    {
        seconds++;
        harms.Clear();
        attackers.RemoveAll(static player => player.Fight is not { Type: SoloFight.WorldBoss });
        if (health > 0) TakeDamage(HarmOfOthers);
        else if (seconds >= risesAt) health = Health;
        if (seconds % Rhythm == 0) SendHealth();
    }

    private void TakeDamage(int harm)
    {
        health = Math.Max(health - harm, 0);
        if (health == 0) risesAt = seconds + Rest;
    }

    private void SendHealth()
    {
        var state = new m_world_boss_hp_sync_toc
        {
            boss_npc_id = Npc,
            boss_hp = health,
            boss_max_hp = Health,
            next_sync_time = Rhythm,
        };
        maps.SendToMap(Map, state);
        foreach (var player in attackers) player.Send(state);
    }
}
