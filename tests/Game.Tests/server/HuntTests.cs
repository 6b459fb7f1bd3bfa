/*
 * Plays the hunts of the game (tower, lion, dragon and beasts) and the copies of maps through
 * clients on a real socket. A test sends requests, awaits the answers in the order in which the
 * server gives them, and moves the server's clock with Pass where a rule depends on time. GoTo
 * brings a player to a certain copy of a map and tells who is there. Await skips messages that do
 * not match, so an answer that stays out ends in a receive timeout instead of a failed comparison.
 */
using SampleServer;

namespace Game.Tests.Server;

public sealed class HuntTests : IDisposable
{
    private const int TowerFight = 39, LionFight = 48;

    private readonly GameServer server = new(Mask.Read(Path.Combine(AppContext.BaseDirectory, "settings", "mask.txt")));
    private readonly ByteClient client;

    public HuntTests() => client = ByteClient.InTown(server);

    /// <summary>
    /// The faults are read once the server has shut down, so a test also fails when a rule broke
    /// without spoiling an answer.
    /// </summary>
    public void Dispose()
    {
        client.Dispose();
        server.Dispose();
        Assert.Empty(server.Faults);
    }

    [Fact]
    public void The_tower_is_climbed_floor_by_floor()
    {
        GoTo(client, 1007, 10001);
        client.Send(new m_map_move_tos { map_id = 1007, x = 0, z = 4 });
        // The request names floor 3, but the answer is floor 1: the server goes by the floors
        // climbed so far, not by the number in the message.
        client.Send(new m_tower_enter_tos { floor = 3 });
        Assert.Equal(1, client.Await<m_tower_enter_toc>().floor);
        var start = client.Await<m_fight_start_toc>();
        Assert.Equal((TowerFight, 2011), (start.fight_type, start.stage_id));
        // The first fighter has no owner, and the next two belong to player 10001.
        Assert.Equal([0L, 10001, 10001], start.roles!.Take(3).Select(static role => role!.owner_id));
        client.Send(new m_fight_result_tos { victory_camp = 1 });
        client.Await<m_tower_finish_floor_toc>();
        client.Send(new m_fight_exit_tos());
        // The player returns to a place before the tower, not onto the stone that leads up.
        Assert.Equal(-2, client.Await<m_map_enter_toc>().map_role!.pos!.tz);

        // The first round is lost and the second is won. Both have to start stage 2012, because a
        // defeat does not lead upwards, and only after the victory is floor 3 the next one.
        foreach (var camp in new[] { 0, 1 })
        {
            client.Send(new m_tower_enter_tos());
            Assert.Equal(2012, client.Await<m_fight_start_toc>().stage_id);
            client.Send(new m_fight_result_tos { victory_camp = camp });
            client.Send(new m_fight_exit_tos());
        }
        client.Send(new m_tower_personal_info_tos());
        Assert.Equal(3, client.Await<m_tower_personal_info_toc>().floor);
    }

    [Fact]
    public void Two_players_who_return_from_the_lion_do_not_stand_inside_each_other()
    {
        using var other = ByteClient.InTown(server, "小乙");
        var places = new List<Vector2>();
        // Both players enter the fight from the same spot before either leaves it, so the second
        // return finds the place taken by the first.
        foreach (var attacker in new[] { client, other })
        {
            GoTo(attacker, 1009, 0);
            attacker.Send(new m_map_move_tos { map_id = 1009, z = -2 });
            attacker.Send(new m_world_boss_attack_tos());
            attacker.Await<m_fight_start_toc>();
        }
        foreach (var attacker in new[] { client, other })
        {
            attacker.Send(new m_fight_exit_tos());
            var place = attacker.Await<m_map_enter_toc>(static enter => enter.return_self).map_role!.pos!;
            places.Add(new Vector2(place.tx, place.tz));
        }
        Assert.Equal(new Vector2(0, -2), places[0]);
        // The first player gets the exact spot back. The second is moved aside, by at least 0.8 so
        // that the two stand apart and by at most 3 so that it is still the same place.
        Assert.InRange(Vector2.Distance(places[0], places[1]), 0.8f, 3);
    }

    [Fact]
    public void The_lion_loses_the_damage_that_its_attackers_report()
    {
        // A report without a fight is refused.
        client.Send(new m_world_boss_client_harm_sync_tos { harm = 100 });
        Assert.False(client.Await<m_world_boss_client_harm_sync_toc>().succ);
        client.Send(new m_world_boss_attack_tos());
        Assert.Equal(LionFight, client.Await<m_fight_start_toc>().fight_type);
        var before = client.Await<m_world_boss_hp_sync_toc>().boss_hp;
        client.Send(new m_world_boss_client_harm_sync_tos { harm = 5000 });
        // The condition skips reports of the lion's health that were sent before this damage was
        // counted.
        Assert.InRange(client.Await<m_world_boss_hp_sync_toc>(state => state.boss_hp <= before - 5000).boss_hp, 1, before - 5000);
        // A negative number would heal the lion, and the largest one would fell it with a single
        // message.
        foreach (var harm in new[] { -5000, int.MaxValue })
        {
            client.Send(new m_world_boss_client_harm_sync_tos { harm = harm });
            Assert.False(client.Await<m_world_boss_client_harm_sync_toc>(static answer => !answer.succ).succ);
        }
    }

    [Fact]
    public void An_attacker_can_neither_fell_the_lion_at_once_nor_keep_it_down()
    {
        const int secondsToRise = 25;
        server.Pass(1);
        client.Send(new m_world_boss_attack_tos());
        Assert.True(Report());
        // No time has passed on the server's clock since the accepted report, so the same 6000 are
        // too much now.
        Assert.False(Report());
        // Offers 6000 in each of 25 seconds. The answers do not matter here, only that another
        // player can still start a fight afterwards.
        for (var i = 0; i < secondsToRise; i++)
        {
            server.Pass(1);
            Report();
        }
        using var other = ByteClient.InTown(server, "小乙");
        other.Send(new m_world_boss_attack_tos());
        other.Await<m_fight_start_toc>();

        bool Report()
        {
            client.Send(new m_world_boss_client_harm_sync_tos { harm = 6000 });
            return client.Await<m_world_boss_client_harm_sync_toc>().succ;
        }
    }

    [Fact]
    public void The_dragon_lies_in_its_chains_for_a_minute()
    {
        GoTo(client, 1010, 7001);
        // The count starts at 1, so three tasks lead to 4, and the fourth chain brings the next
        // step.
        for (var chains = 2; chains <= 4; chains++) Assert.Equal(chains, AddChain());
        client.Await<m_guild_activity_dragon_next_step_toc>();
        server.Pass(50);
        // Accepting a task must stay without a progress message while the dragon is bound. Only
        // the fetch answers, with 4; a second message would be taken for the one expected after
        // the pause.
        client.Send(new m_guild_activity_dragon_accept_task_tos { task_id = 1 });
        client.Send(new m_guild_activity_dragon_fetch_task_tos());
        Assert.Equal(4, Progress());
        // 50 + 15 = 65 seconds exceed the minute, and the count falls back to 1 without a request.
        server.Pass(15);
        Assert.Equal(1, Progress());
        Assert.Equal(2, AddChain());

        int AddChain()
        {
            client.Send(new m_guild_activity_dragon_accept_task_tos { task_id = 1 });
            return Progress();
        }

        int Progress() => client.Await<m_guild_activity_dragon_task_progress_toc>().progress;
    }

    [Fact]
    public void A_beast_keeps_its_remaining_hp_for_the_next_hunter()
    {
        using var other = ByteClient.InTown(server, "小乙");
        GoTo(other, 30001, 0);
        client.Send(new m_guild_activity_dragon_enter_sudoku_map_tos());
        var before = client.Await<m_guild_activity_dragon_enter_sudoku_map_toc>().npc_matrix![0]!.hp;
        // Beasts are counted from 1 in requests but from 0 in npc_matrix. The request for 9 must
        // not disturb the one for beast 1, whose stage is 2017.
        client.Send(new m_guild_activity_dragon_attack_npc_tos { npc_index = 9 });
        client.Send(new m_guild_activity_dragon_attack_npc_tos { npc_index = 1 });
        Assert.Equal(2017, client.Await<m_fight_start_toc>().stage_id);
        Assert.Equal(3, client.Await<m_fight_enter_dragon_copy_toc>().dragon_killer_list!.Length);
        client.Send(new m_fight_result_tos { victory_camp = 1 });
        Assert.InRange(client.Await<m_guild_activity_dragon_attack_npc_toc>().remain_hp, 1, before - 1);
        // The other hunter has asked for nothing and hears the new health because it stands on the
        // map of the beasts.
        Assert.InRange(other.Await<m_guild_activity_dragon_enter_sudoku_map_toc>().npc_matrix![0]!.hp, 1, before - 1);
    }

    [Fact]
    public void A_beast_falls_in_the_end_and_another_one_comes()
    {
        const int toad = 2;
        for (var left = int.MaxValue; left > 0;)
        {
            client.Send(new m_guild_activity_dragon_attack_npc_tos { npc_index = toad });
            client.Send(new m_fight_result_tos { victory_camp = 1 });
            var attack = client.Await<m_guild_activity_dragon_attack_npc_toc>();
            // Each victory has to take at least 1 from what was left, which also makes sure that
            // the loop ends.
            Assert.InRange(attack.remain_hp, 0, left - 1);
            left = attack.remain_hp;
            client.Send(new m_fight_exit_tos());
        }
        client.Send(new m_guild_activity_dragon_enter_sudoku_map_tos());
        var next = client.Await<m_guild_activity_dragon_enter_sudoku_map_toc>().npc_matrix![toad - 1]!;
        Assert.Equal(next.max_hp, next.hp);
    }

    [Fact]
    public void Each_copy_of_a_map_has_its_own_players()
    {
        using var other = ByteClient.InTown(server, "小乙");
        GoTo(client, 1007, 10001);
        // The parameter chooses the copy: 10002 is empty, while the first player is found in
        // 10001.
        Assert.Empty(GoTo(other, 1007, 10002));
        Assert.Equal([10001L], GoTo(other, 1007, 10001));
        // After a fight, the player returns to the same copy of the map.
        client.Send(new m_fight_enter_tos { type = 1, copy_id = 2001 });
        client.Send(new m_fight_exit_tos());
        var back = client.Await<m_map_enter_toc>(static enter => enter.return_self);
        Assert.Equal((10001, 10002L), (back.map_param, back.other_roles!.Single()!.role_id));
    }

    private static long[] GoTo(ByteClient player, int map, long parameter)
    {
        player.Send(new m_map_change_map_tos { change_id = map, param = parameter });
        // Checks map and parameter too, so that a late message about an earlier arrival is not
        // taken for this one.
        var arrival = player.Await<m_map_enter_toc>(
            enter => enter.return_self && enter.map_id == map && enter.map_param == parameter);
        return [.. arrival.other_roles!.Select(static role => role!.role_id)];
    }
}
