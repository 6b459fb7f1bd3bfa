/*
 * Plays duels against a server whose tables were edited first, to check rules that the unedited
 * rows would not show. The constructor gives each test its own copy of the tables and timelines in
 * a temporary folder. A test rewrites text there with Change or Add, and only then calls Begin,
 * which starts the server on that folder and brings a client into a running duel. After that the
 * test sends casts and hits, moves the clock with Pass, and checks the messages that come back.
 */
using SampleServer;

namespace Game.Tests.Server;

/// <summary>Duels by rows that the sample game does not have.</summary>
public sealed class ServerRowTests : IDisposable
{
    /// <summary>
    /// Hero and Rival are the ids of fighters in messages, while Swordsman and Sorceress choose a
    /// job. Hero and Swordsman share a number but are not interchangeable: the sorceress also
    /// fights as Hero.
    /// </summary>
    private const long Hero = 10001, Rival = 900001;
    private const int Swordsman = 10001, Sorceress = 10002;
    private const int Slash = 1001, SwordWind = 1002, Fox = 1104;

    private const string Timelines = "config/SkillInfoConfig/SkillInfoConfig.json";

    private readonly string folder = Directory.CreateTempSubdirectory("rows").FullName;
    private GameServer? server;
    private ByteClient? client;

    public ServerRowTests()
    {
        foreach (var part in new[] { "tables", "config/SkillInfoConfig" })
        {
            Directory.CreateDirectory(Path.Combine(folder, part));
            foreach (var file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, part)))
                File.Copy(file, Path.Combine(folder, part, Path.GetFileName(file)));
        }
    }

    public void Dispose()
    {
        // The order matters: client and server go before the folder they work with is deleted, and
        // the assertion stands last so that a failure can't skip the cleanup. Both fields are
        // still null if a test failed before Begin, hence the fallback to an empty list.
        client?.Dispose();
        server?.Dispose();
        Directory.Delete(folder, recursive: true);
        Assert.Empty(server?.Faults ?? []);
    }

    [Fact]
    public void A_hit_from_behind_doubles_a_critical_one_too()
    {
        // The swordsman's passive skill.
        Change("tables/SkillBuff.txt", "17;0;500", "17;0;20000");
        Begin(Swordsman);
        // The passive skill is edited so that both hits come out critical, which DamageOf asserts.
        // The quotient then compares only the hit types 102 and 101, and the wide range around 2
        // leaves room for damage that varies.
        Cast(Slash);
        Assert.InRange(DamageOf(102) / (float)DamageOf(101), 1.7f, 2.3f);

        int DamageOf(byte type)
        {
            const int critical = 108;
            Hit(Slash, type);
            var damage = client!.Await<m_fight_hit_toc>().hits![0]!;
            Assert.Equal([critical], damage.type!);
            return damage.hp;
        }
    }

    [Fact]
    public void Fast_hits_do_not_delay_a_burn_by_a_share_of_the_health()
    {
        const int burning = 301;
        Change("tables/SkillBuff.txt", "1000;0;0;10;1000", "0;200;0;0;1000");
        Add("Skill", "BuffAdd", $"{Slash}  1  1#4,-1,0,1001002");
        Begin(Swordsman);
        Cast(Slash);
        // Each round is 0.6 long, so 1.2 pass in all but only 0.6 after the second hit. A burn
        // that started its wait anew with each hit would not have struck yet.
        for (var i = 0; i < 2; i++)
        {
            Hit(Slash);
            Sync();
            server!.Pass(0.6);
        }
        // Burns arrive in the same message as ordinary hits, so the type picks them out. The
        // division below is between integers: a full health of 1049 would give 20.
        var burn = client!.Await<m_fight_hit_toc>(static hit => hit.hits![0]!.type![0] == burning);
        Assert.Equal(burn.attr_mins![0]!.max_hp / 50, burn.hits![0]!.hp);
    }

    [Fact]
    public void The_client_hears_how_fast_a_slowed_fighter_is()
    {
        const int slowed = 1007001, attribute = 5;
        Add("Skill", "BuffAdd", $"{Slash}  1  1#4,-1,0,{slowed}");
        Begin(Swordsman);
        Cast(Slash);
        Hit(Slash);
        // The first notice tells the slowed speed. The second, awaited after 3.2 have passed,
        // tells the speed once the buff is over, so 350 against 500 would pass.
        var slow = SpeedOfRival();
        Sync();
        server!.Pass(3.2);
        Assert.Equal(0.7f, slow / (float)SpeedOfRival(), 0.01f);

        int SpeedOfRival()
        {
            var notice = client!.Await<m_fight_rare_notify_toc>(static news => news.notifys![0]!.type == attribute).notifys![0]!;
            Assert.Equal((Rival, (int)FightAttrId.MovingSpeedFight), (notice.gid, notice.pars![0]));
            return notice.pars[1];
        }
    }

    [Fact]
    public void Health_falls_and_rises_with_the_full_health_while_a_buff_changes_it()
    {
        const int weakened = 1007001;
        // Only the first number of the effect changes, so the same 3000 now lowers the full health
        // to 0.7 of itself instead of the speed.
        Change("tables/SkillBuff.txt", "56;3000;0", "9;3000;0");
        Add("Skill", "BuffAdd", $"{Slash}  1  1#4,-1,0,{weakened}");
        Begin(Swordsman);
        Cast(Slash);
        Hit(Slash);
        var weak = HealthOfRival();
        Sync();
        server!.Pass(3.2);
        var well = HealthOfRival();
        Assert.Equal(0.7f, weak.max_hp / (float)well.max_hp, 0.01f);
        // The health that is missing stays the same. With 950 of 1000, the weakened rival would
        // have 650 of 700: 50 are missing both times.
        Assert.Equal(well.max_hp - well.hp, weak.max_hp - weak.hp);

        // A notice without hits carries only the new attributes, so this passes over the answer to
        // the hit itself.
        p_fight_attr HealthOfRival() => client!.Await<m_fight_hit_toc>(static news => news.hits is []).attr_mins![0]!;
    }

    [Fact]
    public void A_skill_can_pull_its_target()
    {
        const int thrown = 100_000_001, thousandths = 1000;
        Add("Skill", "BlowflyStand", $"{SwordWind}  1  1#1,180,2000,0,0,300,0");
        Begin(Swordsman);
        var place = PlaceOfRival();
        // The hero casts from 5 below the rival, and the pull goes towards the hero. A rival at 10
        // with the hero at 5 must end at 8, which the message gives as 8000.
        Cast(SwordWind, place - 5 * Vector2.UnitY);
        for (var i = 0; i < 10; i++) Hit(SwordWind);
        // A change may come without added buffs, so adds can be null here.
        var pull = client!.Await<m_fight_buff_change_toc>(static change => change.adds?[0]!.b_min![0]!.buff_type == thrown);
        Assert.Equal(place.Y - 2, pull.adds![0]!.b_min![0]!.param_int![^1] / (float)thousandths, 0.01f);
    }

    /// <summary>
    /// Cast always sends skill level 1. An event from level 0 or 1 on therefore calls its helpers,
    /// and one from level 2 on calls none.
    /// </summary>
    [Theory]
    [InlineData(0, 3)]
    [InlineData(1, 3)]
    [InlineData(2, 0)]
    public void A_skill_can_call_several_helpers_from_a_level_on(int level, int count)
    {
        Change("tables/Skill.txt", "5,1,2,1,1500,0", "5,2,2,1,1500,0_4,1,1,1,1500,0");
        Change(Timelines, "\"event\": \"Summon\"", $"\"event\": \"Summon\", \"level\": {level}");
        Begin(Sorceress);
        Cast(Fox);
        // The answer shows that the server has handled the cast before the clock moves. The later
        // Sync then lists what was sent since.
        Sync();
        server!.Pass(0.6);
        Assert.Equal(count, Sync().Count(static type => type == "m_fight_add_char_toc"));
    }

    [Fact]
    public void A_helper_with_a_passive_skill_does_not_walk_into_its_target()
    {
        Change("tables/Skill.txt", "5,1,2,1,1500,0", "4,1,2,1,1500,0");
        Begin(Sorceress);
        Cast(Fox);
        Sync();
        server!.Pass(0.6);
        server.RivalsRest = false;
        server.Pass(0.1);
        var rival = client!.Await<m_fight_navmesh_path_toc>(static way => way.gid == Rival);
        var helper = client.Await<m_fight_navmesh_path_toc>(static way => way.gid != Rival);
        // Compares where the helper is heading with where the rival stands: it must stop between 1
        // and 2 away.
        Assert.InRange(Vector2.Distance(new Vector2(rival.x, rival.z), new Vector2(helper.targetx, helper.targetz)), 1, 2);
    }

    [Theory]
    [InlineData(Timelines, "\"time\": 0, ", "")]
    [InlineData("tables/Hero.txt", "60;180;60", "-")]
    public void Phases_may_leave_out_a_time_of_0_and_heroes_their_size(string file, string value, string without)
    {
        Change(file, value, without);
        // Reaching the start of the duel is the test, together with the check for faults in
        // Dispose.
        Begin(Swordsman);
    }

    [Fact]
    public void Without_a_range_for_targets_the_reach_of_a_skill_counts()
    {
        // Renaming the heading takes the column away while the cells of the rows stay in place.
        Change("tables/SkillBase.txt", "LockRange", "Unused");
        Begin(Swordsman);
        Cast(SwordWind, PlaceOfRival() - 5 * Vector2.UnitY);
        Assert.Equal(Rival, client!.Await<m_fight_skill_toc>(static cast => cast.gid == Hero).target_gid);
    }

    [Fact]
    public void A_rival_does_not_kill_itself_by_the_cost_of_a_skill()
    {
        const int fireball = 1101;
        Add("Skill", "CostHP", $"{fireball}  1  0;4000;0");
        Begin(Swordsman);
        server!.RivalsRest = false;
        server.Pass(10);
        // A rival that died from its own cost would end the duel, and the result would be among
        // these messages.
        Assert.DoesNotContain("m_fight_result_toc", Sync());
    }

    [Fact]
    public void A_fight_begins_with_any_pets()
    {
        const int first = 4001, figure = 401, count = 9;
        var rows = Enumerable.Range(first, count).Select(static id => $"{id}  {figure}  4002;2001;2002;3001;3003  4001");
        File.WriteAllLines(Path.Combine(folder, "tables/Pet.txt"), ["ID  CharID  SkillList  CommonSkill", .. rows]);
        // The pet of a new hero has no row any more.
        Begin(Swordsman);
        client!.Send(new m_fight_exit_tos());
        client.Send(new m_tower_enter_tos());
        var pets = client.Await<m_fight_start_toc>().roles![1..];
        Assert.Equal(count, pets.Length);
        Assert.All(pets, static pet =>
        {
            Assert.True(pet!.role_id > 0);
            // The first four skills keep their places, the common skill 4001 comes fifth, a 0
            // leaves the sixth empty, and the last of the list, 3003, comes seventh.
            Assert.Equal([4002, 2001, 2002, 3001, 4001, 0, 3003], pet.skill_in_use!);
            Assert.True(pet.pos!.tz < 0, "the pet stands among the enemies");
        });
    }

    /// <summary>
    /// Replaces every occurrence in the file. The old text must match exactly, spaces included, or
    /// the file stays as it was.
    /// </summary>
    private void Change(string file, string old, string text)
    {
        var path = Path.Combine(folder, file);
        File.WriteAllText(path, File.ReadAllText(path).Replace(old, text));
    }

    /// <summary>Fills the cell of one more column for a row.</summary>
    private void Add(string table, string column, string row) =>
        File.AppendAllText(Path.Combine(folder, "tables", table + ".txt"), $"\nID  Level  {column}\n{row}\n");

    /// <summary>Begins a duel in the ring, where no fighter waits, with a rival that rests.</summary>
    private void Begin(int hero)
    {
        var mask = Mask.Read(Path.Combine(AppContext.BaseDirectory, "settings", "mask.txt"));
        // An older package has no list of walls.
        server = new GameServer(mask, tables: Path.Combine(folder, "tables"), package: folder)
        {
            GivesHeroes = false,
            RivalsRest = true,
        };
        client = new ByteClient(server);
        client.Send(new m_client_login_tos { account = "阿青" });
        client.Send(new m_client_create_role_tos { job = hero });
        client.Await<m_map_enter_toc>();
        client.Send(new m_fight_enter_tos { type = 8, copy_id = 2002 });
        client.Send(new m_fight_load_finish_tos());
        Assert.True(client.Await<m_fight_enter_toc>().succ);
        client.Await<m_fight_go_toc>();
        // From now on time passes only as the tests say.
        server.Pass(0);
    }

    /// <summary>
    /// Asks the server to show the paths and takes the point where the walker is, not its target.
    /// The Y of the vector holds the z of the map.
    /// </summary>
    private Vector2 PlaceOfRival()
    {
        Assert.True(server!.ShowInFight("navmesh_path"));
        var way = client!.Await<m_fight_navmesh_path_toc>();
        return new Vector2(way.x, way.z);
    }

    private void Cast(int skill, Vector2 place = default) =>
        client!.Send(new m_fight_skill_tos { gid = Hero, skill_id = skill, skill_lv = 1, x = place.X, z = place.Y });

    private void Hit(int skill, byte type = 101)
    {
        var target = new p_hit_c_data { gid = Rival, hit_type = type };
        client!.Send(new m_fight_hit_tos { hits = [new p_hit_c { atk_gid = Hero, skill_id = skill, seg = 1, hits = [target] }] });
    }

    /// <summary>
    /// Sends a request with a known answer and returns the names of the messages up to it. As the
    /// answer follows those to earlier requests, it also serves as a barrier before Pass.
    /// </summary>
    private List<string> Sync()
    {
        client!.Send(new m_fight_hang_up_tos());
        return client.Until("m_fight_hang_up_toc");
    }
}
