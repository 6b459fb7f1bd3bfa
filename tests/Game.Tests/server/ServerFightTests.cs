/*
 * Plays duels against the server's rival through a client on a real socket. BeginDuel starts the
 * fight, StandByTheRival or AwaitRestingRival sets the shared place from which CastOf reports, and
 * HitWith claims the hits, since the client tells the server whom it struck. Tests move the
 * fight's clock with Pass, call Sync before it so that sent messages count first, and use
 * ShowInFight to make the server send a certain message. What the server believes is read from its
 * messages, such as the way on which it sends the rival to the hero.
 */
using Pack.Art.Maps;
using SampleServer;

namespace Game.Tests.Server;

public sealed class ServerFightTests : IDisposable
{
    private const int Duel = 2002;
    private const long Hero = 10001, Sorceress = 10002, Pet = 1010001, Rival = 900001;
    private const int Slash = 1001, SwordWind = 1002;

    private readonly GameServer server =
        new(Mask.Read(Path.Combine(AppContext.BaseDirectory, "settings", "mask.txt")), package: AppContext.BaseDirectory);
    private readonly ByteClient client;
    /// <summary>
    /// The place that casts report as the caster's, with the map's z in Y. It stays at the origin
    /// until a test or helper sets it.
    /// </summary>
    private Vector2 place;

    /// <summary>
    /// Runs before the first instance creates its server, so walls.json already lies in the folder
    /// that is passed as the package.
    /// </summary>
    static ServerFightTests()
    {
        GameLayer.Configure();
        File.WriteAllBytes(Path.Combine(AppContext.BaseDirectory, "walls.json"), CourtMap.Build().ListWalls());
    }

    public ServerFightTests() => client = ByteClient.InTown(server);

    /// <summary>
    /// Each test also fails if a rule broke on the way, even when the messages it awaited were
    /// right.
    /// </summary>
    public void Dispose()
    {
        client.Dispose();
        server.Dispose();
        Assert.Empty(server.Faults);
    }

    [Fact]
    public void A_fight_starts_when_all_have_loaded_and_ends_when_the_rival_is_dead()
    {
        const int type = 2;
        client.Send(new m_fight_enter_tos { type = type, copy_id = Duel });
        var start = client.Await<m_fight_start_toc>();
        Assert.Equal((type, true), (start.fight_type, start.is_sync));
        // The heroes lead their sides.
        Assert.Equal([(Hero, 1, 1), (Pet, 1, 0), (Rival, 2, 1)],
            start.roles!.Select(static role => (role!.role_id, role.camp, role.camp_job)));
        client.Send(new m_fight_load_finish_tos());
        Assert.Equal(Hero, client.Await<m_fight_load_finish_toc>().role_id);
        // The second notice of loading follows without a further request from the player, and only
        // then does the fight begin.
        Assert.Equal(["m_fight_load_finish_toc", "m_fight_go_toc", "m_fight_change_pet_toc"], client.Next(3));

        StandByTheRival(Hero);
        // Each round needs a cast that the server accepts with reason 0 before its hit. The health
        // must fall by at least 1 each time, so the loop ends.
        for (var health = int.MaxValue; health > 0;)
        {
            client.Send(CastOf(Slash));
            Assert.Equal(0, client.Await<m_fight_skill_toc>(static cast => cast.gid == Hero).reason);
            client.Send(HitWith(Slash));
            var struck = client.Await<m_fight_hit_toc>(static hit => hit.hits![0]!.gid == Rival).attr_mins![0]!;
            Assert.InRange(struck.hp, 0, health - 1);
            health = struck.hp;
        }
        var result = client.Await<m_fight_result_toc>();
        Assert.Equal((type, result.self_camp), (result.type, result.victory_camp));
        client.Send(new m_fight_exit_tos());
        client.Await<m_map_enter_toc>();
    }

    [Fact]
    public void In_the_ring_the_player_waits_for_none_and_the_rival_for_the_player()
    {
        // No message about loading is sent in this kind of fight, and it begins all the same.
        client.Send(new m_fight_enter_tos { type = 8, copy_id = Duel });
        client.Await<m_fight_go_toc>();
        // Three seconds without a move by the player must bring no way of the rival. After the
        // first move, the same three seconds do.
        server.Pass(3);
        client.Send(new m_fight_hang_up_tos());
        Assert.DoesNotContain("m_fight_navmesh_path_toc", client.Until("m_fight_hang_up_toc"));
        client.Send(new m_fight_move_tos { gid = Hero });
        client.Send(new m_fight_hang_up_tos());
        client.Await<m_fight_hang_up_toc>();
        server.Pass(3);
        Assert.Equal(Rival, client.Await<m_fight_navmesh_path_toc>().gid);
    }

    /// <summary>
    /// The parameter names whom the player met: 7 is a person whom the server provides itself, and
    /// 10002 is the role of the second client. In the fight, both appear under the rival's own id.
    /// </summary>
    [Theory]
    [InlineData(7, "独行客", 19)]
    [InlineData(10002, "云游客2", 20)]
    public void The_rival_is_the_person_that_the_player_met(int met, string name, int level)
    {
        using var other = ByteClient.InTown(server, "小乙");
        client.Send(new m_fight_enter_tos { type = 2, copy_id = Duel, param = met });
        var rival = client.Await<m_fight_start_toc>().roles![^1]!;
        Assert.Equal((Rival, name, level), (rival.role_id, rival.role_name, rival.level));
    }

    [Fact]
    public void A_player_who_has_just_left_the_game_cannot_be_challenged()
    {
        // No second client logs in here, so nobody in the game has the id 10002.
        client.Send(new m_fight_enter_tos { type = 2, copy_id = Duel, param = 10002 });
        Assert.False(client.Await<m_fight_enter_toc>().succ);
    }

    [Fact]
    public void Refused_skills_have_no_effect()
    {
        BeginDuel();
        // This hit comes before its cast. It must not keep the cast that follows from being
        // accepted.
        client.Send(HitWith(SwordWind));
        client.Send(CastOf(SwordWind));
        Assert.Equal(0, client.Await<m_fight_skill_toc>(static cast => cast.gid == Hero).reason);
        // The same skill again at once gets reason 4, and skill 7, which the hero does not have,
        // gets 13.
        client.Send(CastOf(SwordWind));
        Assert.Equal(4, client.Await<m_fight_skill_toc>(static cast => cast.gid == Hero).reason);
        client.Send(CastOf(7));
        Assert.Equal(13, client.Await<m_fight_skill_toc>(static cast => cast.gid == Hero).reason);

        server.RefuseNextCast(5);
        client.Send(CastOf(Slash));
        Assert.Equal(5, client.Await<m_fight_skill_toc>(static cast => cast.gid == Hero).reason);
        server.HoldsCasts = true;
        client.Send(CastOf(Slash));
        // If the cast were not held, its answer would come before this reply and be skipped, and
        // the wait for it further down would time out.
        client.Send(new m_fight_hang_up_tos());
        client.Await<m_fight_hang_up_toc>();
        server.HoldsCasts = false;
        Assert.Equal(Slash, client.Await<m_fight_skill_toc>(static cast => cast.gid == Hero).skill_id);
        server.RepeatCast();
        client.Await<m_fight_skill_toc>();
    }

    [Fact]
    public void A_skill_is_ready_a_moment_early_for_a_client_whose_clock_runs_ahead()
    {
        BeginDuel();
        server.RivalsRest = true;
        // The second round casts 3.9 seconds after the first on the server's clock, and has to be
        // accepted as well.
        for (var i = 0; i < 2; i++)
        {
            client.Send(CastOf(SwordWind));
            Assert.Equal(0, client.Await<m_fight_skill_toc>(static cast => cast.gid == Hero).reason);
            server.Pass(3.9);
        }
    }

    [Fact]
    public void The_results_of_hits_can_be_held_back()
    {
        BeginDuel();
        StandByTheRival(Hero);
        server.HoldsHits = true;
        client.Send(CastOf(Slash));
        client.Send(HitWith(Slash));
        // The reply to this message marks the end of what the server had to say about the hit.
        client.Send(new m_fight_hang_up_tos());
        Assert.DoesNotContain("m_fight_hit_toc", client.Until("m_fight_hang_up_toc"));
        server.HoldsHits = false;
        client.Await<m_fight_hit_toc>(static hit => hit.hits![0]!.atk_gid == Hero);
    }

    /// <summary>Else the rival could fall after the player has lost, before the panel says so.</summary>
    [Fact]
    public void Once_the_time_is_up_no_hit_counts()
    {
        BeginDuel();
        StandByTheRival(Hero);
        server.RivalsRest = true;
        // The client's clock is up to two seconds late, and still shows time.
        server.Pass(91.5);
        // No result may come after 91.5 seconds, but it has to be there after 92.5, and side 2
        // wins because the player has not.
        client.Send(new m_fight_hang_up_tos());
        Assert.DoesNotContain("m_fight_result_toc", client.Until("m_fight_hang_up_toc"));
        server.Pass(1);
        Assert.Equal(2, client.Await<m_fight_result_toc>().victory_camp);
        // A cast and a hit after the result must have no effect, although both would count during
        // the fight.
        client.Send(CastOf(Slash));
        client.Send(HitWith(Slash));
        client.Send(new m_fight_hang_up_tos());
        Assert.DoesNotContain("m_fight_hit_toc", client.Until("m_fight_hang_up_toc"));
    }

    [Fact]
    public void A_pet_cannot_win_the_duel_once_its_hero_has_fallen()
    {
        const int bite = 4001;
        BeginDuel();
        StandByTheRival(Pet);
        server.Pass(0);
        client.Send(
            new m_fight_skill_tos { gid = Pet, skill_id = bite, skill_lv = 1, target_gid = Rival, x = place.X, z = place.Y });
        // Makes the server strike the hero until no health is left. The pattern takes only
        // messages with the hero as their single target, so the pet's health cannot end the loop.
        for (var health = int.MaxValue; health > 0;)
        {
            Assert.True(server.ShowInFight("hit"));
            health = client.Await<m_fight_hit_toc>(static hit => hit.hits is [{ gid: Hero }]).attr_mins![0]!.hp;
        }
        // The bite was cast while the hero lived, but its hit arrives after the fall and must not
        // count. Side 2 then wins within 1.2 seconds.
        client.Send(HitWith(bite, Pet));
        Assert.False(IsHitByNow());
        server.Pass(1.2);
        Assert.Equal(2, client.Await<m_fight_result_toc>().victory_camp);
    }

    /// <summary>Each of the three blades does about three quarters of a slash, give or take a tenth by chance.</summary>
    [Fact]
    public void The_tables_weaken_a_skill_with_many_hits()
    {
        BeginDuel();
        StandByTheRival(Hero);
        Assert.InRange(NormalHitWith(SwordWind), 1, NormalHitWith(Slash) * 0.9f);

        int NormalHitWith(int skill)
        {
            const int normal = 101;
            client.Send(CastOf(skill));
            // Repeats the hit until one of the normal type comes, because other types have
            // different damage and would spoil the comparison.
            while (true)
            {
                client.Send(HitWith(skill));
                var damage = client.Await<m_fight_hit_toc>(static hit => hit.hits is [{ atk_gid: Hero }]).hits![0]!;
                if (damage.type![0] == normal) return damage.hp;
            }
        }
    }

    [Fact]
    public void A_target_without_armor_is_thrown_away_from_the_hit()
    {
        const int leap = 1004, thrown = 100_000_001;
        BeginDuel();
        StandByTheRival(Hero);
        client.Send(CastOf(leap));
        // A single hit need not throw the target, so the hit is reported ten times and one throw
        // is enough.
        for (var i = 0; i < 10; i++) client.Send(HitWith(leap));
        var buff = AwaitBuff(Rival, thrown);
        Assert.Equal([0, 1000, 0, 300, 30], buff.param_int![..5]);
        Assert.Equal(7, buff.param_int.Length);
    }

    [Fact]
    public void A_target_at_the_gate_is_not_thrown_through_it()
    {
        const int leap = 1004, thrown = 100_000_001, gate = -2650;
        // The hero stands one step below the rival on the z axis, so the leap throws it upwards,
        // towards the gate.
        place = AwaitRestingRival() - Vector2.UnitY;
        client.Send(CastOf(leap));
        for (var i = 0; i < 15; i++) client.Send(HitWith(leap));
        // The last parameter of each throw is held against the gate at -2650. Four throws are
        // checked, since a target hit again in the air could be carried further each time.
        for (var i = 0; i < 4; i++) Assert.InRange(AwaitBuff(Rival, thrown).param_int![^1], -4500, gate);
    }

    [Fact]
    public void A_burn_spreads_to_the_targets_of_chained_hits()
    {
        const int fire = 4002, burn = 1022001;
        const long monster = 800_001;
        BeginDuel();
        // Brings the monster into the fight to which the chained hit will jump.
        Assert.True(server.ShowInFight("add_char"));
        StandByTheRival(Pet);
        client.Send(
            new m_fight_skill_tos { gid = Pet, skill_id = fire, skill_lv = 1, target_gid = Rival, x = place.X, z = place.Y });
        // Each hit causes the burn with a certain probability.
        for (var i = 0; i < 15; i++) client.Send(HitWith(fire, Pet));
        AwaitBuff(Rival, burn);
        // The chain starts at the rival, who burns by now, and strikes the monster. The burn on
        // the monster has to name the pet as its source, not the rival from whom it spread.
        client.Send(new m_fight_combine_hit_tos { atk_gid = Pet, hits = [new p_infect { jump_gid = Rival, hits = [monster] }] });
        Assert.Equal(Pet, AwaitBuff(monster, burn).from_gid);
    }

    /// <summary>
    /// The rain falls four times, first 0.7 seconds after the cast, on a circle that the clients show on the ground. The rival
    /// casts nothing else before the second time.
    /// </summary>
    [Theory]
    [InlineData(0.5, 0, true)]
    [InlineData(0.5, 4, false)]
    [InlineData(0.8, 0, true)]
    [InlineData(0.8, 4, false)]
    public void A_rivals_rain_hits_only_those_who_are_still_on_the_shown_circle_when_it_falls(
        double before, float way, bool isHit)
    {
        // The card of the rival shows its mana.
        Assert.Contains("m_fight_rare_notify_toc", AwaitRain());
        server.Pass(before);
        // After 0.5 seconds nothing has fallen yet, and after 0.8 the first rain has. This call
        // also takes that hit out of the stream, so that the check at the end sees only later
        // ones.
        Assert.Equal(before > 0.7, IsHitByNow());
        client.Send(new m_fight_move_tos { gid = Hero, x = place.X + way, z = place.Y, face = 10001 });
        Sync();
        // From 0.5 this leads to 0.9, past the first fall at 0.7; from 0.8 it leads to 1.2, past
        // the second. A hero 4 away from the circle must escape both.
        server.Pass(0.4);
        Assert.Equal(isHit, IsHitByNow());
    }

    /// <summary>A hero who rolls early can be hit again when the rain falls, but has left the circle by then.</summary>
    [Theory]
    [InlineData(0.3)]
    [InlineData(0)]
    public void A_hero_who_rolls_is_not_hit(double after)
    {
        const int roll = 1009;
        AwaitRain();
        server.Pass(after);
        client.Send(CastOf(roll));
        Sync();
        // Both cases end 0.8 seconds after the cast, when the rain has fallen once: 0.3 + 0.5 or 0
        // + 0.8.
        server.Pass(0.8 - after);
        Assert.False(IsHitByNow());
    }

    [Fact]
    public void A_frozen_rival_stands_still()
    {
        const int bite = 4001, frozen = 1021001;
        BeginDuel();
        StandByTheRival(Pet);
        server.Pass(0);
        client.Send(
            new m_fight_skill_tos { gid = Pet, skill_id = bite, skill_lv = 1, target_gid = Rival, x = place.X, z = place.Y });
        // One hit in ten freezes.
        for (var i = 0; i < 100; i++) client.Send(HitWith(bite, Pet));
        AwaitBuff(Rival, frozen);
        // Empties the stream first, so that ways and casts from before the freezing do not count.
        Sync();
        server.Pass(1);
        client.Send(new m_fight_hang_up_tos());
        Assert.Empty(client.Until("m_fight_hang_up_toc").Intersect(["m_fight_navmesh_path_toc", "m_fight_skill_toc"]));
    }

    /// <summary>A press names no target, and without one the client lets the rain fall on the hero itself.</summary>
    [Theory]
    [InlineData(6, Rival)]
    [InlineData(20, 0)]
    public void A_cast_that_names_no_target_goes_to_an_enemy_near_enough(float distance, long target)
    {
        place = AwaitRestingRival() - distance * Vector2.UnitY;
        var cast = CastOf(SwordWind);
        // CastOf names the rival, so the target has to be cleared. At a distance of 6 the server
        // fills in the rival, and at 20 it leaves 0.
        cast.target_gid = 0;
        client.Send(cast);
        Assert.Equal(target, client.Await<m_fight_skill_toc>(static cast => cast.gid == Hero).target_gid);
    }

    /// <summary>
    /// The client does not report where a skill has moved its caster, and in auto-fight only the first stroke of a chain. All of
    /// them lead to where the rival was then.
    /// </summary>
    [Theory]
    [InlineData(Slash, 0, 2, 0.5f)]
    [InlineData(1004, 0, 4, 5.6f)]
    [InlineData(Slash, 1, 4, 1.8f)]
    [InlineData(Slash, 1, 1.5f, 1)]
    public void The_rival_knows_where_a_skill_has_moved_the_hero(int skill, byte isAutomatic, float distance, float way)
    {
        place = AwaitRestingRival() - distance * Vector2.UnitY;
        var cast = CastOf(skill);
        cast.force_auto = isAutomatic;
        client.Send(cast);
        Sync();
        server.Pass(1.2);
        // The rival rests, so the way shown on request is the next one to come, and its target is
        // where the server believes the hero to be.
        Assert.True(server.ShowInFight("navmesh_path"));
        Assert.Equal(place.Y + way, client.Await<m_fight_navmesh_path_toc>().targetz, 0.01f);
    }

    [Fact]
    public void A_roll_breaks_off_a_dash_that_has_not_begun()
    {
        const int dash = 1004, roll = 1009;
        place = AwaitRestingRival() - 4 * Vector2.UnitY;
        client.Send(CastOf(dash));
        client.Send(CastOf(roll));
        Sync();
        server.Pass(0.6);
        Assert.True(server.ShowInFight("navmesh_path"));
        // The roll alone covers 3.5. A dash that still took place would add its own way to that.
        Assert.Equal(place.Y + 3.5f, client.Await<m_fight_navmesh_path_toc>().targetz, 0.01f);
    }

    /// <summary>During a roll, a player who lets go of the keys or goes on reports a place on the way.</summary>
    [Theory]
    [InlineData(10001, 3.5f)]
    [InlineData(0, 4.9f)]
    public void A_roll_leads_to_its_end_whatever_the_keys_say_meanwhile(float face, float way)
    {
        const int roll = 1009;
        place = AwaitRestingRival() - 8 * Vector2.UnitY;
        client.Send(CastOf(roll));
        Sync();
        server.Pass(0.2);
        client.Send(new m_fight_move_tos { gid = Hero, x = place.X, z = place.Y + 1, face = face });
        Sync();
        // Together 0.9 seconds have passed. The roll covers 3.5 in both cases. With face 0 the
        // hero then walks on for 1.4, which is 0.4 seconds at 3.5 a second; with 10001 he stands
        // still.
        server.Pass(0.7);
        Assert.True(server.ShowInFight("navmesh_path"));
        Assert.Equal(place.Y + way, client.Await<m_fight_navmesh_path_toc>().targetz, 0.01f);
    }

    /// <summary>A client reports the direction first, and then the end of the way that the hero has left.</summary>
    [Fact]
    public void A_hero_who_leaves_a_way_by_the_keys_walks_on()
    {
        place = AwaitRestingRival() - 8 * Vector2.UnitY;
        client.Send(new m_fight_navmesh_path_tos { gid = Hero, x = place.X, z = place.Y, targetx = 5, targetz = place.Y });
        client.Send(new m_fight_move_tos { gid = Hero, x = place.X, z = place.Y, face = 0 });
        // This end of the old way equals the hero's own place. Taken as a new order, it would stop
        // the walk that the line before has begun; instead he gets 3.5 further in the second that
        // follows.
        client.Send(new m_fight_navmesh_path_tos { gid = Hero, x = place.X, z = place.Y, targetx = place.X, targetz = place.Y });
        Sync();
        server.Pass(1);
        Assert.True(server.ShowInFight("navmesh_path"));
        Assert.Equal(place.Y + 3.5f, client.Await<m_fight_navmesh_path_toc>().targetz, 0.01f);
    }

    [Fact]
    public void The_rival_knows_when_a_sorceress_has_returned_to_her_lantern()
    {
        const int lantern = 1105, start = -12;
        using var sorceress = EnterAsSorceress();
        BeginDuel(sorceress);
        server.Pass(0);
        server.RivalsRest = true;
        for (byte combo = 0; combo < 2; combo++)
        {
            // The first cast is reported from -12 and the second, with index 1, from -8. The
            // second takes her back, so the rival has to look for her at -12 and not at the place
            // reported last.
            var z = start + 4 * combo;
            sorceress.Send(new m_fight_skill_tos { gid = Sorceress, skill_id = lantern, skill_lv = 1, index = combo, z = z });
            sorceress.Await<m_fight_skill_toc>();
            server.Pass(0.5);
        }
        Assert.True(server.ShowInFight("navmesh_path"));
        // The condition passes over ways that end at the z where they begin.
        Assert.Equal(start, sorceress.Await<m_fight_navmesh_path_toc>(static way => way.z != way.targetz).targetz, 0.01f);
    }

    [Fact]
    public void A_hit_on_a_shield_tells_how_much_of_it_is_left()
    {
        using var sorceress = EnterAsSorceress();
        BeginDuel(sorceress);
        DrinkTea(sorceress);
        var full = AwaitShield(sorceress);
        // A fresh shield shows the same number twice. After the hit only the first one falls, and
        // the second keeps the full strength.
        Assert.Equal(full[1], full[0]);
        Assert.True(server.ShowInFight("hit"));
        var left = AwaitShield(sorceress);
        Assert.InRange(left[0], 0, full[0] - 1);
        Assert.Equal(full[1], left[1]);
    }

    [Fact]
    public void A_player_whose_connection_was_lost_hears_that_a_shield_has_ended()
    {
        using var sorceress = EnterAsSorceress();
        BeginDuel(sorceress);
        server.RivalsRest = true;
        DrinkTea(sorceress);
        Assert.NotEqual(0, AwaitShield(sorceress)[0]);
        // The nine seconds in which the shield ends pass while no socket is open, so its end can
        // only be heard after the connection is back.
        sorceress.Reconnect(server, () => server.Pass(9));
        Assert.Equal([0, 0], AwaitShield(sorceress));
    }

    /// <summary>Its row says that the buff also reaches the invincible.</summary>
    [Fact]
    public void A_sorceress_drinks_her_tea_while_she_still_rolls()
    {
        const int roll = 1109, lantern = 1105, shield = 1005001;
        using var sorceress = EnterAsSorceress();
        BeginDuel(sorceress);
        // The tea is cast 0.1 seconds after the roll and its hit is reported 0.2 seconds after it,
        // while she still cannot be struck.
        foreach (var skill in new[] { roll, lantern })
        {
            sorceress.Send(new m_fight_skill_tos { gid = Sorceress, skill_id = skill, skill_lv = 1 });
            sorceress.Await<m_fight_skill_toc>(cast => cast.skill_id == skill);
            server.Pass(0.1);
        }
        var tea = new p_hit_c { atk_gid = Sorceress, skill_id = lantern, seg = 2, hits = [new p_hit_c_data { gid = Sorceress }] };
        sorceress.Send(new m_fight_hit_tos { hits = [tea] });
        sorceress.Await<m_fight_buff_change_toc>(static change => change.adds?[0]!.b_min![0]!.buff_type == shield);
    }

    [Fact]
    public void A_rival_that_is_hit_again_in_the_air_lands_before_it_acts()
    {
        const int leap = 1004, thrown = 100_000_001;
        BeginDuel();
        StandByTheRival(Hero);
        server.Pass(0);
        client.Send(CastOf(leap));
        // Both skills are cast before the first hit, because the second hit has to arrive while
        // the rival is still in the air.
        client.Send(CastOf(SwordWind));
        for (var i = 0; i < 10; i++) client.Send(HitWith(leap));
        AwaitBuff(Rival, thrown);
        client.Send(HitWith(SwordWind));
        // Drops the rival's earlier messages. In the 0.7 seconds that follow it may neither walk
        // nor cast, although the second hit came during the throw.
        Sync();
        server.Pass(0.7);
        client.Send(new m_fight_hang_up_tos());
        Assert.Empty(client.Until("m_fight_hang_up_toc").Intersect(["m_fight_navmesh_path_toc", "m_fight_skill_toc"]));
    }

    /// <summary>The client reports only where a walk begins and ends.</summary>
    [Fact]
    public void A_hero_who_runs_against_a_wall_stays_there_for_the_rival_too()
    {
        const float east = 90;
        client.Send(new m_pet_set_follow_tos());
        BeginDuel();
        client.Send(new m_fight_move_tos { gid = Hero, x = 10, z = -10, face = east });
        Sync();
        // At 3.5 a second, eight seconds would take him 28 further east. The server has to stop
        // him at the wall by itself, or the rival would run after a hero who is not there and
        // strike nothing.
        server.Pass(8);
        Assert.True(IsHitByNow());
    }

    /// <summary>Against the basin, against the fallen column, along the wall of the gate, against the gate's post.</summary>
    [Theory]
    [InlineData(false, -4, -14.6f, 270, -6.15f, -14.6f)]
    [InlineData(true, -4, -14.6f, 270, -6.15f, -14.6f)]
    [InlineData(true, 7, -12, 152, 7.7f, -13.2f)]
    [InlineData(false, -8, -4, 45, -5.5f, -2.95f)]
    [InlineData(true, -8, -4, 45, -7, -2.95f)]
    [InlineData(false, 1, -4, 45, 2.3f, -2.9f)]
    public void A_hero_slides_along_what_stands_in_the_court_but_a_roll_ends_there(
        bool rolls, float x, float z, float face, float endX, float endZ)
    {
        const int roll = 1009;
        AwaitRestingRival();
        // The message itself places the hero at x and z, so he need not walk there first.
        client.Send(rolls
            ? new m_fight_skill_tos { gid = Hero, skill_id = roll, skill_lv = 1, x = x, z = z, face = face }
            : new m_fight_move_tos { gid = Hero, x = x, z = z, face = face });
        Sync();
        server.Pass(1);
        Assert.True(server.ShowInFight("navmesh_path"));
        var way = client.Await<m_fight_navmesh_path_toc>();
        // From (-8, -4) with face 45, a walk covers 3.5 * 0.71 = 2.5 along x and slides on to
        // -5.5, while z stops at -2.95. A roll ends where it touches, at (-7, -2.95).
        Assert.InRange(Vector2.Distance(new Vector2(endX, endZ), new Vector2(way.targetx, way.targetz)), 0, 0.3f);
    }

    [Fact]
    public void A_hit_brings_mana_to_its_target_too()
    {
        AwaitRestingRival();
        client.Send(CastOf(SwordWind));
        // Takes the notice that the cast's cost brought, so that the next one can only be about
        // the hit.
        var left = AwaitMana(Hero)[0];
        Assert.True(server.ShowInFight("hit"));
        Assert.InRange(AwaitMana(Hero)[0], left + 1, left + 25);
    }

    [Fact]
    public void A_hit_on_hero_and_pet_brings_the_rival_mana_once()
    {
        const int cost = 40, gain = 5;
        AwaitRain();
        client.Send(new m_fight_move_tos { gid = Pet, x = place.X, z = place.Y, face = 10001 });
        Sync();
        server.Pass(0.8);
        var mana = AwaitMana(Rival);
        // The rain strikes hero and pet at the same place, but only one gain of 5 is added to what
        // the cost of 40 has left. A gain for each target would make it 10.
        Assert.Equal(mana[1] - cost + gain, mana[0]);
    }

    [Fact]
    public void A_leap_from_a_place_outside_of_all_maps_does_not_hold_up_the_server()
    {
        const int leap = 1004;
        AwaitRestingRival();
        // From 16777216 on, a float cannot hold steps smaller than 2, so adding a short step to
        // this x changes nothing. Whatever follows the leap step by step must still come to an
        // end.
        place = new Vector2(2e7f, 0);
        client.Send(CastOf(leap));
        Sync();
        server.Pass(0.5);
        // Returns only if the server still answers after the leap. Otherwise the client's wait
        // times out.
        Sync();
    }

    [Fact]
    public void A_player_whose_connection_was_lost_hears_what_health_is_left()
    {
        BeginDuel();
        StandByTheRival(Hero);
        server.Pass(0);
        // The hit falls while no socket is open. The server has to send it again to the new
        // connection, before the reply to the message below.
        client.Reconnect(server, () => server.ShowInFight("hit"));
        client.Send(new m_fight_hang_up_tos());
        Assert.Contains("m_fight_hit_toc", client.Until("m_fight_hang_up_toc"));
    }

    [Fact]
    public void A_toggled_skill_gives_its_buff_until_it_is_switched_off()
    {
        const int shadows = 1005, guard = 1003001;
        BeginDuel();
        client.Send(CastOf(shadows));
        var given = AwaitBuff(Hero, guard);
        // The same skill with index 1 switches it off. The loss is recognized by the id of the
        // buff that was given, not by its type.
        client.Send(CastOf(shadows, combo: 1));
        client.Await<m_fight_buff_change_toc>(
            change => (change.rems ?? []).Any(lost => lost.gid == Hero && lost.buff_ids!.Contains(given.buff_id)));
    }

    [Fact]
    public void Skills_can_place_a_buff_on_the_ground_and_summon_a_fox()
    {
        const int rain = 1103, fox = 1104, strength = 1008001;
        using var sorceress = EnterAsSorceress();
        BeginDuel(sorceress);
        // Twelve away from the rain's centre is well outside its range of 5, so she has to lose
        // the strength that she gained inside.
        var away = new m_fight_move_tos { gid = Sorceress, x = 0, z = 12, face = 10001 };

        sorceress.Send(new m_fight_skill_tos { gid = Sorceress, skill_id = rain, skill_lv = 1, x = 0, z = 0 });
        var ground = sorceress.Await<m_fight_add_scene_buff_toc>();
        Assert.Equal((Sorceress, 2, 5), (ground.owner_id, ground.seg, ground.range));
        sorceress.Await<m_fight_buff_change_toc>(
            change => (change.adds ?? []).Any(add => add.gid == Sorceress && add.b_min![0]!.buff_type == strength));
        sorceress.Send(away);
        sorceress.Await<m_fight_buff_change_toc>(change => (change.rems ?? []).Any(lost => lost.gid == Sorceress));

        sorceress.Send(new m_fight_skill_tos { gid = Sorceress, skill_id = fox, skill_lv = 1, x = 0, z = 12, face = 90 });
        var helper = sorceress.Await<m_fight_add_char_toc>().monsters![0]!;
        // With face 90 the fox appears 1.8 further along x, and its z stays at about 12. It fights
        // on the side of the sorceress.
        Assert.Equal((1, 1.8f, 12), (helper.camp, helper.pos!.tx, MathF.Round(helper.pos.tz)));
    }

    [Fact]
    public void Each_message_of_a_fight_can_be_asked_for()
    {
        // Outside of a fight there is nothing to show, and the server says so instead of failing.
        Assert.False(server.ShowInFight("hit"));
        BeginDuel();
        foreach (var name in GameServer.FightShows)
        {
            Assert.True(server.ShowInFight(name));
            // Accepts both forms of the name, since some messages of a fight lack the word fight.
            client.Await<BaseToSC>(
                message => message.GetType().Name is var type && (type == $"m_fight_{name}_toc" || type == $"m_{name}_toc"));
        }
    }

    /// <summary>
    /// Creates the role by hand, because heroes that the server gives are switched off first. She
    /// gets the id 10002 because the client of the constructor has already taken 10001.
    /// </summary>
    private ByteClient EnterAsSorceress()
    {
        server.GivesHeroes = false;
        var sorceress = new ByteClient(server);
        sorceress.Send(new m_client_login_tos { account = "小乙" });
        sorceress.Send(new m_client_create_role_tos { job = 10002, rolename = "小乙" });
        sorceress.Await<m_map_enter_toc>();
        return sorceress;
    }

    /// <summary>The cast of the lantern, and its hit that gives the sorceress a shield.</summary>
    private static void DrinkTea(ByteClient sorceress)
    {
        const int lantern = 1105;
        sorceress.Send(new m_fight_skill_tos { gid = Sorceress, skill_id = lantern, skill_lv = 1 });
        var tea = new p_hit_c { atk_gid = Sorceress, skill_id = lantern, seg = 2, hits = [new p_hit_c_data { gid = Sorceress }] };
        sorceress.Send(new m_fight_hit_tos { hits = [tea] });
    }

    /// <summary>What is left of the shield, and how strong it was.</summary>
    private static int[] AwaitShield(ByteClient sorceress)
    {
        const int shield = 1;
        int[]? values = null;
        // The condition stores the numbers as it searches, so the wait ends at the first message
        // that holds a notice about her shield.
        sorceress.Await<m_fight_rare_notify_toc>(message => (values =
            message.notifys!.FirstOrDefault(static notice => notice is { gid: Sorceress, type: shield })?.pars) is not null);
        return values!;
    }

    /// <summary>Begins a duel with a rival that stays where it is.</summary>
    private Vector2 AwaitRestingRival()
    {
        BeginDuel();
        server.Pass(0);
        server.RivalsRest = true;
        // Removes ways that were sent before the rival came to rest. The next one is then the stop
        // before the cast asked for below, and it starts where the rival stands.
        Sync();
        // Before it casts, a fighter stops.
        Assert.True(server.ShowInFight("skill"));
        var way = client.Await<m_fight_navmesh_path_toc>();
        return new Vector2(way.x, way.z);
    }

    private m_fight_skill_tos CastOf(int skill, byte combo = 0) =>
        new() { gid = Hero, skill_id = skill, skill_lv = 1, index = combo, target_gid = Rival, x = place.X, z = place.Y };

    /// <summary>
    /// Claims a hit of the skill's first segment on the rival. Whether it counts is up to the
    /// server, which wants a cast before it.
    /// </summary>
    private static m_fight_hit_tos HitWith(int skill, long attacker = Hero) => new()
    {
        hits = [new p_hit_c { atk_gid = attacker, skill_id = skill, seg = 1, hits = [new p_hit_c_data { gid = Rival }] }],
    };

    /// <summary>Moves the fighter to the rival, which stays near from then on.</summary>
    private void StandByTheRival(long fighter)
    {
        // Needs a duel in which the rival has begun to walk and whose first way has not been read
        // yet. Face 10001 makes the fighter stand still at the place it reports.
        var way = client.Await<m_fight_navmesh_path_toc>();
        place = new Vector2(way.x, way.z);
        client.Send(new m_fight_move_tos { gid = fighter, x = way.x, z = way.z, face = 10001 });
    }

    /// <summary>
    /// Lets the rival begin its rain over the hero: of the skills that reach, it prefers the one with the longest cooldown.
    /// </summary>
    /// <returns>The types of the messages that came with the cast.</returns>
    private List<string> AwaitRain()
    {
        BeginDuel();
        var way = client.Await<m_fight_navmesh_path_toc>();
        server.Pass(0);
        place = new Vector2(way.x, way.z - 5);
        client.Send(new m_fight_move_tos { gid = Hero, x = place.X, z = place.Y, face = 10001 });
        Sync();
        while (true)
        {
            // Steps of 0.1 seconds keep the cast at most that old on return, which the tests rely
            // on when they time the fall of the rain.
            server.Pass(0.1);
            client.Send(new m_fight_hang_up_tos());
            if (client.Until("m_fight_hang_up_toc") is var types && types.Contains("m_fight_skill_toc")) return types;
        }
    }

    /// <summary>What is left of the fighter's mana, and how much it can be.</summary>
    private int[] AwaitMana(long fighter)
    {
        const int mana = 2;
        // Only a message with a single notice fits, so mana that is reported together with
        // something else is skipped.
        var notice = client.Await<m_fight_rare_notify_toc>(
            notice => notice.notifys is [{ type: mana } value] && value.gid == fighter);
        return notice.notifys![0]!.pars!;
    }

    /// <summary>
    /// Reads all messages up to the reply, so each call covers only the time since the last read.
    /// It counts a hit on whichever fighter, not just on the hero.
    /// </summary>
    private bool IsHitByNow()
    {
        client.Send(new m_fight_hang_up_tos());
        return client.Until("m_fight_hang_up_toc").Contains("m_fight_hit_toc");
    }

    /// <summary>
    /// Pass works on the server directly, while messages travel through the socket. Waiting for
    /// this reply makes sure that what was sent before has been handled, and it also throws away
    /// whatever arrived until then.
    /// </summary>
    private void Sync()
    {
        client.Send(new m_fight_hang_up_tos());
        client.Await<m_fight_hang_up_toc>();
    }

    /// <summary>
    /// Skips changes that only remove buffs, and keeps the match from within the condition so that
    /// the caller gets its id, source and parameters.
    /// </summary>
    private p_buff_min AwaitBuff(long fighter, int level)
    {
        p_buff_min? found = null;
        client.Await<m_fight_buff_change_toc>(change => (found = (change.adds ?? [])
            .Where(add => add.gid == fighter).SelectMany(static add => add.b_min!)
            .FirstOrDefault(buff => buff.buff_type == level)) is not null);
        return found!;
    }

    /// <summary>
    /// Returns once the fight runs. Messages that came before its start are skipped, and those of
    /// the rival that follow are left for the caller to read.
    /// </summary>
    private void BeginDuel(ByteClient? other = null)
    {
        var player = other ?? client;
        player.Send(new m_fight_enter_tos { type = 2, copy_id = Duel });
        player.Send(new m_fight_load_finish_tos());
        player.Await<m_fight_go_toc>();
    }
}
