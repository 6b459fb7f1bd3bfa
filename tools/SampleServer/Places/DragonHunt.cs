using Client;

namespace SampleServer;

/// <summary>
/// Players put the dragon in chains, one chain each; when all hold, the hunt for the other beasts begins. A beast keeps the
/// health that a hunter leaves it.
/// </summary>
internal sealed class DragonHunt(DesignTables tables, Maps maps, FightHall fights)
{
    private const int Camp = 30001, ChainMap = 1010, Chains = 4, LastChain = 2;

    /// <summary>Seconds for which the dragon lies still once all chains hold.</summary>
    private const int Stillness = 60;
    private const int Health = 1000, Hit = 350;

    /// <summary>The beasts of the camp, and the fight against each.</summary>
    private readonly (p_map_npc_monster State, int Stage)[] beasts =
        [(Beast(36, 820), 2017), (Beast(37, 460), 2018), (Beast(38, 940), 2015)];
    private int chains = 1, stillness;

    public void AddRules(RuleBook book)
    {
        book.On<m_guild_activity_dragon_fetch_task_tos>((player, _) => player.Send(Progress));
        book.On<m_guild_activity_dragon_accept_task_tos>(AddChain);
        book.On<m_guild_activity_dragon_enter_sudoku_map_tos>((player, _) => player.Send(Beasts));
        book.On<m_guild_activity_dragon_attack_npc_tos>(Hunt);
    }

    /// <summary>Runs once a second. The dragon tears all chains but one.</summary>
    public void Tick()
    {
        if (chains < Chains || ++stillness < Stillness) return;
        (chains, stillness) = (1, 0);
        maps.SendToMap(ChainMap, Progress);
    }

    private m_guild_activity_dragon_task_progress_toc Progress => new() { progress = chains, max_progress = Chains };

    private m_guild_activity_dragon_enter_sudoku_map_toc Beasts =>
        new() { matrix = [], npc_matrix = [.. beasts.Select(static beast => beast.State)], known_index = [] };

    private static p_map_npc_monster Beast(int npc, int health) =>
        new() { npc_id = npc, level = 22, hp = health, max_hp = Health };

    private void AddChain(Player player, m_guild_activity_dragon_accept_task_tos wish)
    {
        if (player.Map != ChainMap || chains == Chains) return;
        player.Send(new m_guild_activity_dragon_accept_task_toc { task_id = wish.task_id });
        chains++;
        maps.SendToMap(ChainMap, Progress);
        if (chains == Chains) maps.SendToMap(ChainMap, new m_guild_activity_dragon_next_step_toc { step = LastChain });
    }

    /// <param name="wish">Its `npc_index` counts from 1.</param>
    private void Hunt(Player player, m_guild_activity_dragon_attack_npc_tos wish)
    {
        if (wish.npc_index < 1 || wish.npc_index > beasts.Length) return;
        var (beast, stage) = beasts[wish.npc_index - 1];
        if (fights.FindGround(player, stage) is not { } ground) return;
        fights.Begin(player, new HuntFight(ground, tables, player)
        {
            Won = () =>
            {
                beast.hp = Math.Max(beast.hp - Hit, 0);
                player.Send(new m_guild_activity_dragon_attack_npc_toc { npc_index = wish.npc_index, remain_hp = beast.hp });
                // A fallen beast is replaced by another one in full health.
                if (beast.hp == 0) beast.hp = Health;
                maps.SendToMap(Camp, Beasts);
            },
        });
    }
}
