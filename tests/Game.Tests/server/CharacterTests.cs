/*
 * Drives a server over a socket and checks the characters that it keeps in a JSON file. Start
 * binds a new server to the one file in the test's temporary folder, so a second call after the
 * first server is disposed acts as a restart with the same data. What the client hears back, or
 * the text of the file, shows what was kept.
 */
using SampleServer;

namespace Game.Tests.Server;

public sealed class CharacterTests : IDisposable
{
    private const int Health = 9, Sword = 103;

    private readonly string folder = Directory.CreateTempSubdirectory("characters").FullName;

    /// <summary>
    /// Hides System.IO.File inside this class, which is why the file calls are written out in full.
    /// </summary>
    private string File => Path.Combine(folder, "characters.json");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_character_outlives_the_server()
    {
        using (var server = Start())
        using (var client = ByteClient.InTown(server))
        {
            server.Give(Sword);
            client.Send(new m_equip_load_on_tos { equip_id = Sword });
            client.Await<m_equip_load_on_toc>();
        }

        // Earlier servers gave heroes no rank.
        const string rank = "\"transfer_type\":";
        // The file is read only after both using blocks have closed, the client first and then the
        // server. The login below expects a 1 again, so loading has to raise the 0.
        System.IO.File.WriteAllText(File, System.IO.File.ReadAllText(File).Replace(rank + 1, rank + 0));
        using var next = Start();
        next.GivesHeroes = false;
        using var returning = new ByteClient(next);
        returning.Send(new m_client_login_tos { account = "阿青" });
        var role = returning.Await<m_client_login_toc>().roles!.Single()!;
        Assert.Equal(("云游客1", Sword, 1), (role.role_name, role.fashion_style!.weapon_id, role.fashion_style.transfer_type));
        returning.Send(new m_client_select_tos());
        returning.Send(new m_bag_get_bag_info_tos());
        Assert.Equal(Sword, returning.Await<m_bag_get_bag_info_toc>().goods_list!.Single()!.type_id);
    }

    [Fact]
    public void A_character_is_stored_while_the_server_runs()
    {
        using var server = Start();
        using var client = ByteClient.InTown(server);
        Assert.True(SpinWait.SpinUntil(() => System.IO.File.Exists(File), TimeSpan.FromSeconds(10)));
    }

    [Fact]
    public void A_damaged_file_is_kept_beside_the_new_one()
    {
        System.IO.File.WriteAllText(File, "{");
        Start().Dispose();
        Assert.Equal("{", System.IO.File.ReadAllText(File + ".broken"));
        Assert.Equal("{}", System.IO.File.ReadAllText(File));
    }

    /// <summary>
    /// Forty points in the fourth place raise health by 40%: 4176 * 1.4 = 5846.4, cut to 5846. The
    /// other lists leave 4176: 80 points are too many, twice 2000000000 exceeds the 32-bit limit of
    /// 2147483647, and x is no number.
    /// </summary>
    [Theory]
    [InlineData("0;0;0;40;0", 1.4f)]
    [InlineData("40;0;0;40;0", 1)]
    [InlineData("0;0;0;2000000000;2000000000", 1)]
    [InlineData("x", 1)]
    public void Points_for_traits_strengthen_the_hero_unless_they_are_too_many(string points, float share)
    {
        const int healthAtLevel20 = 4176;
        using var server = Start();
        using var client = ByteClient.InTown(server);
        client.Send(new m_common_data_tos { data = new p_kv_str { key = "TRAITS", value = points } });
        client.Send(new m_fight_enter_tos { type = 1, copy_id = 2001 });
        var hero = client.Await<m_fight_start_toc>().roles!.First(static role => role!.role_id == 10001)!;
        Assert.Equal((int)(healthAtLevel20 * share), hero.props_1!.Single(static trait => trait!.type == Health)!.value);
    }

    /// <summary>They share one message of limited length, which brought none any more.</summary>
    [Fact]
    public void Endless_notes_do_not_keep_a_client_from_its_notes()
    {
        using var server = Start();
        using var client = ByteClient.InTown(server);
        // Takes the notes sent on entry out of the stream, or Until would find those instead of
        // the ones after the second select.
        client.Await<m_common_data_toc>();
        // These 100,000 characters cannot fit into one message, whose 16-bit length allows 65535
        // bytes at most.
        for (var i = 0; i < 100; i++)
            client.Send(new m_common_data_tos { data = new p_kv_str { key = $"{i}", value = new string('长', 1000) } });
        client.Send(new m_client_select_tos());
        client.Send(new m_bag_get_bag_info_tos());
        Assert.Contains("m_common_data_toc", client.Until("m_bag_get_bag_info_toc"));
    }

    private GameServer Start()
    {
        var server = new GameServer(Mask.Read(Path.Combine(AppContext.BaseDirectory, "settings", "mask.txt")));
        server.KeepCharacters(File);
        return server;
    }
}
