/*
 * Checks fights that the client plays by itself and whose result it reports, and the way between
 * town and fight. Each test has its own server, since xUnit makes a new instance of the class for
 * each. A client enters a stage, sends a result with its drops, and leaves; the tests check which
 * answers come, in which order, and what stays with the player in town.
 */
using SampleServer;

namespace Game.Tests.Server;

public sealed class SoloFightTests : IDisposable
{
    private const int Stage = 2001;

    private readonly GameServer server = new(Mask.Read(Path.Combine(AppContext.BaseDirectory, "settings", "mask.txt")));

    public void Dispose() => server.Dispose();

    [Fact]
    public void After_a_fight_the_player_returns_to_the_same_place()
    {
        using var client = ByteClient.InTown(server);
        // Moves away from the starting place first, with x and z different, so that a forgotten
        // position or swapped axes would show at the end.
        client.Send(new m_map_move_tos { map_id = 1001, x = 3, z = 7 });
        client.Send(new m_fight_enter_tos { type = 1, copy_id = Stage });
        Assert.True(client.Await<m_fight_enter_toc>().succ);
        var start = client.Await<m_fight_start_toc>();
        Assert.Equal((1, Stage, false), (start.fight_type, start.stage_id, start.is_sync));
        // The hero comes first and has no owner. The second fighter belongs to player 10001 and
        // has another ai_type.
        Assert.Equal([(0, 0L), (2, 10001L)], start.roles!.Select(static role => (role!.ai_type, role.owner_id)));
        client.Await<m_fight_go_toc>();

        client.Send(new m_fight_result_tos { victory_camp = 1, param = 3, drop_id_list = [1, 1, 2, 2] });
        Assert.NotEmpty(client.Await<m_common_award_notify_toc>().awards!);
        var growth = client.Await<m_hero_add_exp_toc>();
        Assert.True(growth is { new_level: 21, new_exp: > 0 and < 1000 });
        var result = client.Await<m_fight_result_toc>();
        // The camp that won is the player's own, so this counts as a victory.
        Assert.Equal((1, result.self_camp), (result.type, result.victory_camp));

        client.Send(new m_fight_exit_tos());
        client.Await<m_fight_exit_toc>();
        var home = client.Await<m_map_enter_toc>();
        Assert.Equal((1001, 3, 7), (home.map_id, home.map_role!.pos!.tx, home.map_role.pos.tz));
        Assert.Empty(server.Faults);
    }

    [Fact]
    public void A_fight_has_one_result_and_one_beginning()
    {
        using var client = ByteClient.InTown(server);
        // An unknown stage is refused and leaves the player free to enter a real one. The same
        // request during that fight is refused too.
        client.Send(new m_fight_enter_tos { type = 1, copy_id = 7 });
        Assert.False(client.Await<m_fight_enter_toc>().succ);
        client.Send(new m_fight_enter_tos { type = 1, copy_id = Stage });
        client.Await<m_fight_go_toc>();
        client.Send(new m_fight_enter_tos { type = 1, copy_id = Stage });
        Assert.False(client.Await<m_fight_enter_toc>().succ);

        client.Send(new m_fight_result_tos { victory_camp = 0, drop_id_list = [1] });
        client.Send(new m_fight_result_tos { victory_camp = 1, drop_id_list = [1] });
        client.Send(new m_fight_exit_tos());
        // Only the first result is answered, so the later victory can't replace the defeat. The
        // result also comes first of the three: a lost fight sends no awards for its drop.
        Assert.Equal(["m_fight_result_toc", "m_fight_exit_toc", "m_map_enter_toc"], client.Next(3));
    }

    /// <summary>
    /// Both wait at the client while the connection is lost. The player would stand in the town unseen, before another result.
    /// </summary>
    [Fact]
    public void A_victory_after_the_wish_to_leave_is_no_other_fight()
    {
        using var client = ByteClient.InTown(server);
        client.Send(new m_fight_enter_tos { type = 1, copy_id = Stage });
        client.Await<m_fight_go_toc>();
        client.Send(new m_fight_exit_tos());
        client.Send(new m_fight_result_tos { victory_camp = 1 });
        // The bag request marks the end: its answer comes after whatever the late victory would
        // have caused, so the test need not wait for silence.
        client.Send(new m_bag_get_bag_info_tos());
        Assert.DoesNotContain("m_fight_result_toc", client.Until("m_bag_get_bag_info_toc"));
    }

    /// <summary>
    /// The same drop 2 gives each hero a different weapon, and that weapon decides which skill lies
    /// on the attack button.
    /// </summary>
    [Theory]
    [InlineData(10001, 103, 1011)]
    [InlineData(10002, 102, 1111)]
    public void A_weapon_from_the_fight_changes_look_and_hits(int hero, int weapon, int hits)
    {
        const int attackButton = 4;
        server.GivesHeroes = false;
        using var client = new ByteClient(server);
        client.Send(new m_client_login_tos { account = "阿青" });
        client.Send(new m_client_create_role_tos { job = hero });
        client.Await<m_map_enter_toc>();
        // The weapon can't be put on before it is won, so the later success must come from the
        // award.
        client.Send(new m_equip_load_on_tos { equip_id = weapon });
        Assert.False(client.Await<m_equip_load_on_toc>().succ);
        client.Send(new m_fight_enter_tos { type = 1, copy_id = Stage });
        client.Send(new m_fight_result_tos { victory_camp = 1, drop_id_list = [2] });
        Assert.Contains(client.Await<m_common_award_notify_toc>().awards!, award => award!.key == weapon);
        client.Send(new m_fight_exit_tos());
        client.Send(new m_equip_load_on_tos { equip_id = weapon });
        Assert.Equal(weapon,
            client.Await<m_map_update_role_toc>(static update => update.role_id == 10001).role!.fashion!.weapon_id);
        client.Send(new m_fight_enter_tos { type = 1, copy_id = Stage });
        Assert.Equal(hits, client.Await<m_fight_start_toc>().roles![0]!.skill_in_use![attackButton]);

        // A second one is of no use: it counts 0, and becomes experience.
        client.Send(new m_fight_result_tos { victory_camp = 1, drop_id_list = [2] });
        Assert.Contains(client.Await<m_common_award_notify_toc>().awards!, award => (award!.key, award.value) == (weapon, 0));
    }

    [Fact]
    public void A_player_who_fights_leaves_the_town_for_the_others()
    {
        // The order of entry gives the ids: the watcher comes first, so the fighter is 10002.
        using var watcher = ByteClient.InTown(server, "看客");
        using var fighter = ByteClient.InTown(server);
        watcher.Await<m_map_enter_toc>(static enter => enter.other_roles![0]!.role_id == 10002);
        fighter.Send(new m_fight_enter_tos { type = 1, copy_id = Stage });
        Assert.Equal(10002, watcher.Await<m_map_role_quit_toc>().role_id);
        fighter.Send(new m_fight_exit_tos());
        // The watcher stays in town, yet hears of the returning fighter by a map message that
        // lists the other players again.
        watcher.Await<m_map_enter_toc>(static enter => enter.other_roles![0]!.role_id == 10002);
    }
}
