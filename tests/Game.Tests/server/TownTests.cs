/*
 * Plays a GameServer through ByteClient connections: a test sends request messages, whose names
 * end in _tos, and waits for the _toc messages that come back. A few tests leave the server out
 * and check map ground, paths and townspeople's steps directly. Waiting uses messages up, so the
 * order of the calls matters: two waits for the same kind of message see two successive ones. To
 * prove that something was not sent, a test asks for the bag or another plain answer and looks at
 * what came before it. Hero and team numbers are written out in the tests, so they depend on the
 * order in which accounts log in and teams are founded.
 */
using Pack.Art.Maps;
using SampleServer;

namespace Game.Tests.Server;

/// <summary>
/// xUnit makes a new instance for each test, so server and client are fresh and numbering starts
/// again. The hero of the client is therefore 10001, the next account gets 10002, and the first
/// team is number 1.
/// </summary>
public sealed class TownTests : IDisposable
{
    /// <summary>
    /// Role id of a townsperson in the first town who accepts an invitation at once and then counts
    /// as a team member.
    /// </summary>
    private const long Fisher = 2;
    /// <summary>
    /// Ids for change_id and map_id. Some tests write the same numbers out.
    /// </summary>
    private const int Home = 1001, North = 1002, South = 1003, Treasures = 1004;

    /// <summary>
    /// The file is read from the folder of the test build, so it has to be copied there along with
    /// the assembly.
    /// </summary>
    private readonly GameServer server = new(Mask.Read(Path.Combine(AppContext.BaseDirectory, "settings", "mask.txt")));
    private readonly ByteClient client;

    /// <summary>
    /// Without a name InTown takes the default account. A second call without a name on the same
    /// server therefore takes over hero 10001 instead of adding a player.
    /// </summary>
    public TownTests() => client = ByteClient.InTown(server);

    /// <summary>
    /// Runs after each test. The faults are read only once the server has been disposed of, so
    /// those from its last moments count too. A test without an assertion of its own still fails
    /// here if the server noted a fault.
    /// </summary>
    public void Dispose()
    {
        client.Dispose();
        server.Dispose();
        Assert.Empty(server.Faults);
    }

    [Fact]
    public void A_new_account_picks_its_hero()
    {
        // Has to be set before the login. In the other tests a new account can select a hero at
        // once; here it has none until it creates one.
        server.GivesHeroes = false;
        using var newcomer = new ByteClient(server);
        newcomer.Send(new m_client_login_tos { account = "新人" });
        Assert.False(newcomer.Await<m_client_login_toc>().has_role);
        // Without a hero, neither selecting nor an ordinary fight may succeed.
        newcomer.Send(new m_client_select_tos());
        Assert.False(newcomer.Await<m_client_select_toc>().succ);
        newcomer.Send(new m_fight_enter_tos { type = 1, copy_id = 2001 });
        Assert.False(newcomer.Await<m_fight_enter_toc>().succ);
        // This type of fight is open to an account without a hero. The param decides who fights:
        // 10002 comes back both as the role id and as the hero type of the one fighter.
        newcomer.Send(new m_fight_enter_tos { type = -1, copy_id = 2003, param = 10002 });
        Assert.Equal((10002L, 10002),
            newcomer.Await<m_fight_start_toc>().roles!.Select(static role => (role!.role_id, role.hero_type)).Single());
        // An unknown job is refused and must not use up the choice, since the next request with
        // job 10002 has to succeed. After that the account has its hero, and a further creation
        // fails even with a valid job.
        newcomer.Send(new m_client_create_role_tos { job = 7 });
        Assert.False(newcomer.Await<m_client_create_role_toc>().succ);
        newcomer.Send(new m_client_create_role_tos { job = 10002, rolename = "小乙" });
        var role = newcomer.Await<m_map_enter_toc>().map_role!;
        Assert.Equal((10002, "小乙"), (role.hero_type, role.role_name));
        newcomer.Send(new m_client_create_role_tos { job = 10001 });
        Assert.False(newcomer.Await<m_client_create_role_toc>().succ);
    }

    [Fact]
    public void Townspeople_stop_only_on_free_ground()
    {
        // The tests here that build maps call this before the first Build.
        GameLayer.Configure();
        foreach (var person in Townsfolk.All)
        {
            // Two maps share the valley. A map not named here has to occur exactly once among the
            // round maps, otherwise Single throws and the test fails for that person.
            var map = person.Map switch
            {
                1001 => TownMap.Build(),
                1002 => FerryMap.Build(),
                1003 => GuildMap.Build(),
                1004 or 1006 => ValleyMap.Build(),
                var scene => RoundMaps.All.Single(map => map.Scene == scene).Build(),
            };
            // Copied to an array because the search below goes through the fields anew for every
            // stop.
            var ground = map.MakeNavMesh().Fields.ToArray();
            // Asks for seconds 0 to 99 in order, with no player nearby. Seconds without a new
            // place give null, which OfType drops.
            var stops = Enumerable.Range(0, 100).Select(second => person.NextPlace(second, [])).OfType<Vector2>();
            // Fails as soon as one stop lies in none of the fields; lying in a single field is
            // enough.
            Assert.DoesNotContain(stops, stop => !Array.Exists(ground, field => field.Contains(stop.X, stop.Y)));
        }
    }

    [Fact]
    public void The_traveller_comes_and_goes_at_the_portal()
    {
        // Only one of the townspeople may have visiting times; a second one would make Single
        // throw.
        var person = Townsfolk.All.Single(static person => person.Visits is not null);
        var places = new HashSet<Vector2>();
        // The seconds must go up one by one, since the person keeps its presence and place from
        // one call to the next.
        for (var second = 1; second < 300; second++)
        {
            var wasThere = person.IsThere;
            person.Visit(second);
            // Notes the place at each change, on coming as well as on going. The set ends with the
            // single place (0, 14) only if both happen there; had the traveller never come or
            // gone, it would be empty and fail too.
            if (person.IsThere != wasThere) places.Add(new Vector2(person.Role.pos!.tx, person.Role.pos.tz));
            // For a while a player stands before the portal.
            if (person.IsThere) person.NextPlace(second, second is > 140 and < 170 ? [new Vector2(-1.2f, 12.2f)] : []);
        }
        Assert.Equal(new Vector2(0, 14), Assert.Single(places));
    }

    [Fact]
    public void No_ground_before_the_gate_is_cut_off_from_the_portal()
    {
        GameLayer.Configure();
        var ground = TownMap.Build().MakeNavMesh();
        var way = new List<Vector3>();
        // Tries a grid of 19 by 10 points. Steps of 0.5 are exact in floating point, so the last
        // values, 4.5 and 14, are reached.
        for (var x = -4.5f; x <= 4.5f; x += 0.5f)
        {
            for (var z = 9.5f; z <= 14; z += 0.5f)
            {
                // Grid points inside walls or other obstacles are no ground and need no way.
                if (!Array.Exists(ground.Fields.ToArray(), field => field.Contains(x, z))) continue;
                // The list is used again for each point and must not keep corners of the way
                // before.
                way.Clear();
                ground.FindPath(new Vector3(x, 0, z), new Vector3(0, 0, 13), way);
                // Adds up the distances between neighbouring corners. The farthest grid point,
                // (4.5, 9.5), is about 5.7 from the goal in a straight line, so 8 allows a small
                // detour but not a long way round.
                Assert.InRange(way.Zip(way.Skip(1), Vector3.Distance).Sum(), 0, 8);
            }
        }
    }

    [Fact]
    public void A_hero_cannot_walk_out_of_a_map()
    {
        GameLayer.Configure();
        foreach (var (map, way) in new (MapBuilder, Vector2[])[]
        {
            (TownMap.Build(), [new(14, 12), new(40, 12)]),
            (FerryMap.Build(), [new(40, -11)]),
            (GuildMap.Build(), [new(0, -20), new(40, -20)]),
            (CourtMap.Build(), [new(0, -23), new(10, -23)]),
        })
        {
            // For each goal Walk pushes the hero up to 40 units ahead and down as well, so only
            // walls and ground can keep it on the map.
            var end = Walk(map, way);
            // The height shows a fall: where ground is missing, the hero sinks 0.1 per step and is
            // soon far below -0.5.
            Assert.True(map.Area.Overlaps(new Bounds(end, end)) && end.Y > -0.5f, $"{map.Name}: {end}");
        }
    }

    [Fact]
    public void A_hero_cannot_walk_out_of_the_picture_at_the_ferry()
    {
        GameLayer.Configure();
        // The second goal is at z = -30, but the hero has to be stopped near -15. The range also
        // fails if something holds it up too early.
        Assert.InRange(Walk(FerryMap.Build(), [new(-21, -9), new(-21, -30)]).Z, -16, -14);
    }

    [Fact]
    public void A_townsperson_joins_the_team_and_comes_along()
    {
        // The inviting player founds team 1 and becomes its captain, job 1; the townsperson joins
        // without being asked again, as job 2.
        client.Send(new m_team_invite_join_tos { player_id = Fisher });
        Assert.Equal((1, 1), StateOf(10001));
        Assert.Equal((1, 2), StateOf(Fisher));
        // The companion has to land beside the player, not on the same spot: between 1 and 3 away
        // along x.
        client.Send(new m_map_fly2_tos { map_id = 1001, x = 5, z = 6 });
        Assert.InRange(MathF.Abs(client.Await<m_map_fly2_toc>(static flight => flight.role_id == Fisher).x - 5), 1, 3);
        // This wait also uses up the arrival on map 1002, so the next arrival read below is the
        // one after the fight.
        client.Send(new m_map_change_map_tos { change_id = 1002 });
        Assert.Contains(client.Await<m_map_enter_toc>().other_roles!, static role => role!.role_id == Fisher);

        // After a fight the companion stands beside the player, not where both stood before.
        client.Send(new m_map_move_tos { map_id = 1002, x = 3, z = -9 });
        client.Send(new m_fight_enter_tos { type = 1, copy_id = 2001 });
        client.Send(new m_fight_exit_tos());
        var companion = Array.Find(client.Await<m_map_enter_toc>().other_roles!, static role => role!.role_id == Fisher)!;
        Assert.InRange(Vector2.Distance(new Vector2(3, -9), new Vector2(companion.pos!.tx, companion.pos.tz)), 1, 3);
        // The companion alone makes no team: when the player quits, it is without team and job
        // again.
        client.Send(new m_team_quit_tos());
        Assert.Equal((0, 0), StateOf(Fisher));
    }

    [Fact]
    public void A_player_without_a_hero_can_form_no_team()
    {
        // This connection asks for a team before it has logged in, and then logs in without
        // selecting a hero.
        using var newcomer = new ByteClient(server);
        newcomer.Send(new m_team_create_tos());
        newcomer.Send(new m_client_login_tos { account = "小乙" });
        // Once the login is answered, the request sent before it has been dealt with too, so the
        // second that passes next would meet a team without members.
        newcomer.Await<m_client_login_toc>();
        // The town goes on: a team without members would stop it.
        server.Pass(1);
    }

    /// <summary>From farther away the newcomer's client would put the companion right into the captain.</summary>
    [Fact]
    public void A_newcomer_finds_a_companion_beside_the_captain_who_walked_on()
    {
        // The captain walks from the arrival place to (0, 13). Only the companion's place matters,
        // so that of the newcomer is dropped.
        var (_, companion) = ArriveAfterWalkWithCompanion(0, 13);
        Assert.InRange(Vector2.Distance(new Vector2(0, 13), companion), 1, 3);
    }

    [Fact]
    public void A_traveller_who_was_invited_does_not_leave()
    {
        // The invitation falls between two passes of time: the clock stands at 47.5 before it and
        // at 48.5 after it. In between, a traveller who was not invited would leave.
        const float lastSecond = 47.5f;
        // A server of its own, so that the time passes before any player is connected.
        using var calm = new GameServer(Mask.Read(Path.Combine(AppContext.BaseDirectory, "settings", "mask.txt")));
        calm.Pass(lastSecond);
        using var captain = ByteClient.InTown(calm);
        captain.Send(new m_team_invite_join_tos { player_id = 4 });
        // The captain's new state shows that the invitation has taken effect before time goes on.
        captain.Await<m_map_update_role_toc>(static update => update.role_id == 10001);
        calm.Pass(1);
        Assert.DoesNotContain("m_map_role_quit_toc", captain.Until("m_map_update_role_toc"));
    }

    [Fact]
    public void Players_in_their_own_towers_do_not_see_each_others_companions()
    {
        // Each player gets a tower of their own on this map; the param of the journey names its
        // owner by hero id.
        const int tower = 1007;
        using var other = ByteClient.InTown(server, "小乙");
        client.Send(new m_team_invite_join_tos { player_id = Fisher });
        Assert.Equal((1, 2), StateOf(Fisher));
        Assert.True(HasFisher(client, 10001));
        Assert.False(HasFisher(other, 10002));

        static bool HasFisher(ByteClient player, long id)
        {
            // The request names the player's own id, so the two arrive in different towers
            // although the map id is the same.
            player.Send(new m_map_change_map_tos { change_id = tower, param = id });
            // The filter passes over arrivals of others and the earlier one in the town.
            var arrival = player.Await<m_map_enter_toc>(static enter => enter is { return_self: true, map_id: tower });
            return arrival.other_roles!.Any(static role => role!.role_id == Fisher);
        }
    }

    [Fact]
    public void Players_form_a_team_whose_lead_passes_on()
    {
        using var other = ByteClient.InTown(server, "小乙");
        using var third = ByteClient.InTown(server, "阿丙");
        // No team exists yet, so agreeing to an invitation to team 1 that nobody sent must fail.
        other.Send(new m_team_handle_invite_tos { team_id = 1, inviter_id = 10001, is_agree = true });
        Assert.False(other.Await<m_team_handle_invite_toc>().succ);
        // A refusal reaches the captain as a result with is_agree false.
        Assert.False(Invite(client, 10001, other, 10002, isAccepted: false));
        // Nobody joined the first team, so its captain is free.
        Assert.True(Invite(other, 10002, client, 10001));
        Assert.True(Invite(other, 10002, third, 10003));
        // The captain leaves a team of three. The lead goes to 10001, who joined before 10003, and
        // the remaining member is told.
        other.Send(new m_team_quit_tos());
        Assert.Equal(10001, third.Await<m_team_set_leader_toc>().member_id);
    }

    [Fact]
    public void A_captain_takes_only_players_who_have_asked()
    {
        using var other = ByteClient.InTown(server, "小乙");
        client.Send(new m_team_create_tos());
        var team = client.Await<m_team_create_toc>().team!.team_id;
        // Player 10002 has not asked to join, so this consent must have no effect.
        client.Send(new m_team_handle_request_tos { player_id = 10002, is_allowed = true });
        // The bag answer serves as a marker: a notice about a new member would have come before
        // it.
        client.Send(new m_bag_get_bag_info_tos());
        Assert.DoesNotContain("m_team_notice_new_member_toc", client.Until("m_bag_get_bag_info_toc"));
        other.Send(new m_team_join_tos { team_id = team });
        // Waits until the request has reached the captain. The same consent as before is sent
        // again and now makes 10002 a member, job 2.
        client.Await<m_team_join_request_toc>();
        client.Send(new m_team_handle_request_tos { player_id = 10002, is_allowed = true });
        Assert.Equal((team, 2), StateOf(10002));
    }

    [Fact]
    public void A_guest_who_agrees_too_late_hears_that_the_team_is_full()
    {
        const int isFull = 1403;
        using var guest = ByteClient.InTown(server, "小乙");
        // The invitation is sent while there is still room, and the guest leaves it unanswered
        // until the places are gone.
        client.Send(new m_team_invite_join_tos { player_id = 10002 });
        var team = guest.Await<m_team_invite_notice_toc>().team_id;
        // With the captain these four townspeople make five, and the guest would be the sixth.
        // Number 4 is left out because that is the traveller, who is not there all the time.
        foreach (var person in new[] { 1, 2, 3, 5 })
        {
            client.Send(new m_team_invite_join_tos { player_id = person });
            Assert.Equal((team, 2), StateOf(person));
        }
        guest.Send(new m_team_handle_invite_tos { team_id = team, inviter_id = 10001, is_agree = true });
        // The late answer is refused with a reason that tells the guest why, rather than with
        // silence.
        Assert.Equal(isFull, guest.Await<m_team_handle_invite_toc>().reason!.id);
    }

    [Fact]
    public void A_player_who_has_just_gone_to_another_map_cannot_be_invited_any_more()
    {
        const int isGone = 1404;
        using var guest = ByteClient.InTown(server, "小乙");
        guest.Send(new m_map_change_map_tos { change_id = 1002 });
        // Makes sure that the guest has left before the invitation is sent; otherwise the two
        // messages of different clients could be handled in either order.
        guest.Await<m_map_change_map_toc>();
        client.Send(new m_team_invite_join_tos { player_id = 10002 });
        // An accepted invitation may carry no reason. Then null is compared and the test fails
        // with a clear message instead of an exception.
        Assert.Equal(isGone, client.Await<m_team_invite_join_toc>().reason?.id);
    }

    [Fact]
    public void A_guest_who_accepts_on_another_map_is_called_to_the_captain()
    {
        using var guest = ByteClient.InTown(server, "小乙");
        client.Send(new m_team_invite_join_tos { player_id = 10002 });
        var team = guest.Await<m_team_invite_notice_toc>().team_id;
        guest.Send(new m_map_change_map_tos { change_id = 1002 });
        // The invitation stays valid on the other map. The guest is not moved at once but receives
        // a call, which a client can answer.
        guest.Send(new m_team_handle_invite_tos { team_id = team, inviter_id = 10001, is_agree = true });
        guest.Await<m_team_call_back_notice_toc>();
    }

    [Fact]
    public void Two_players_who_invite_each_other_at_once_form_a_team()
    {
        using var other = ByteClient.InTown(server, "小乙");
        // The unanswered invitation already founds team 1, with the inviting player alone in it.
        client.Send(new m_team_invite_join_tos { player_id = 10002 });
        Assert.Equal((1, 1), StateOf(10001));
        // Inviting somebody who has already invited you counts as agreeing: 10002 becomes a member
        // of team 1, and no second team is founded.
        other.Send(new m_team_invite_join_tos { player_id = 10001 });
        Assert.Equal((1, 2), StateOf(10002));
    }

    [Fact]
    public void A_captain_alone_is_free_again_once_the_guest_joins_another_team_or_leaves()
    {
        using var guest = ByteClient.InTown(server, "小乙");
        client.Send(new m_team_invite_join_tos { player_id = 10002 });
        Assert.Equal((1, 1), StateOf(10001));
        // The guest founds team 2 with the townsperson. The invitation of the waiting captain is
        // then void, so team 1 ends and its captain has team 0 and job 0.
        guest.Send(new m_team_invite_join_tos { player_id = Fisher });
        Assert.Equal((0, 0), StateOf(10001));

        guest.Send(new m_team_quit_tos());
        client.Send(new m_team_invite_join_tos { player_id = 10002 });
        // Team numbers are not used again: 1 and 2 are gone, so this one is 3. The guest's logout
        // ends it in the same way.
        Assert.Equal((3, 1), StateOf(10001));
        guest.Send(new m_client_logout_tos());
        Assert.Equal((0, 0), StateOf(10001));

        // The first of two players who invite the same person gets the companion.
        using var faster = ByteClient.InTown(server, "阿丙");
        // This is team 4, and it takes the townsperson away from the player who asks next.
        faster.Send(new m_team_invite_join_tos { player_id = Fisher });
        faster.Await<m_team_invite_join_toc>();
        client.Send(new m_team_invite_join_tos { player_id = Fisher });
        // Two successive states of the same player: the invitation first founds team 5, and as the
        // person is already taken, the team ends straight away.
        Assert.Equal((5, 1), StateOf(10001));
        Assert.Equal((0, 0), StateOf(10001));
    }

    [Fact]
    public void Members_follow_their_captain_and_walk_alone_during_the_captains_fights()
    {
        using var other = ByteClient.InTown(server, "小乙");
        Invite(client, 10001, other, 10002);
        client.Send(new m_map_change_map_tos { change_id = 1002 });
        // Members on the old map are called, and move only after they have agreed.
        other.Await<m_team_call_back_notice_toc>();
        other.Send(new m_team_handle_call_back_tos { is_agree = true });
        // The member also hears of arrivals of others; return_self picks its own.
        Assert.Equal(1002, other.Await<m_map_enter_toc>(static enter => enter.return_self).map_id);
        client.Send(new m_fight_enter_tos { type = 1, copy_id = 2001 });
        // A fight of the captain sets the member free, state 2; its end binds the member again,
        // state 0.
        AwaitState(2);
        client.Send(new m_fight_exit_tos());
        AwaitState(0);
        // Among treasures the hero meets others, but companions would always be the nearest.
        client.Send(new m_map_change_map_tos { change_id = 1004 });
        // The next role update must come without a call before it, so the captain goes among the
        // treasures alone.
        Assert.DoesNotContain("m_team_call_back_notice_toc", other.Until("m_map_update_role_toc"));
        // Leaving the treasures calls the member again, although it was not called on the way in.
        client.Send(new m_map_change_map_tos { change_id = 1001 });
        other.Await<m_team_call_back_notice_toc>();

        // The update must be about the member itself, as the client hears about the other roles
        // too.
        void AwaitState(int state) =>
            other.Await<m_map_update_role_toc>(update => update.role_id == 10002 && update.role!.team_state == state);
    }

    [Fact]
    public void After_a_fight_members_return_to_their_captain()
    {
        using var other = ByteClient.InTown(server, "小乙");
        Invite(client, 10001, other, 10002);
        // On the same map and on another one.
        foreach (var (map, place) in new[] { (1001, 9f), (1002, -9f) })
        {
            // The member is in its own fight while the captain moves, so it misses the walk and
            // the journey and has to be placed by the server on its return.
            other.Send(new m_fight_enter_tos { type = 1, copy_id = 2001 });
            other.Await<m_fight_start_toc>();
            // The first round stays in the town and the second goes to map 1002. The captain walks
            // to (9, 9) and then to (-9, -9), away from the place where the fight began.
            if (map != 1001) client.Send(new m_map_change_map_tos { change_id = map });
            client.Send(new m_map_move_tos { map_id = map, x = place, z = place });
            // The server frees waiting members every second.
            Thread.Sleep(1200);
            other.Send(new m_fight_exit_tos());
            var arrival = other.Await<m_map_enter_toc>(static enter => enter.return_self);
            Assert.Equal(map, arrival.map_id);
            var at = arrival.map_role!.pos!;
            // The one-argument Vector2 uses the value for both x and z, just as the captain's move
            // did.
            Assert.InRange(Vector2.Distance(new Vector2(place), new Vector2(at.tx, at.tz)), 1, 3);
        }
    }

    /// <summary>The members have walked freely until then.</summary>
    [Fact]
    public void Members_follow_a_captain_who_goes_on_right_after_a_fight_or_a_lost_connection()
    {
        using var other = ByteClient.InTown(server, "小乙");
        Invite(client, 10001, other, 10002);
        client.Send(new m_fight_enter_tos { type = 1, copy_id = 2001 });
        // The member starts its fight only after it has been set free by the captain's fight; that
        // is the case in question.
        AwaitFreedom();
        other.Send(new m_fight_enter_tos { type = 1, copy_id = 2001 });
        other.Await<m_fight_start_toc>();
        client.Send(new m_fight_exit_tos());
        client.Send(new m_map_change_map_tos { change_id = 1002 });
        // The captain has to be on the new map before the member leaves its fight, otherwise the
        // member could still return to the old one.
        client.Await<m_map_enter_toc>(static enter => enter is { return_self: true, map_id: 1002 });
        other.Send(new m_fight_exit_tos());
        var arrival = other.Await<m_map_enter_toc>(static enter => enter.return_self);
        // The member arrives on the captain's map and is bound again, state 0, without a call.
        Assert.Equal((1002, 0), (arrival.map_id, arrival.map_role!.team_state));

        // The wait runs while the connection is down: losing the captain sets the member free as a
        // fight does. Once the captain is back and travels, the member must be called.
        client.Reconnect(server, AwaitFreedom);
        client.Send(new m_map_change_map_tos { change_id = 1001 });
        other.Await<m_team_call_back_notice_toc>();

        // State 2 of hero 10002 means that it walks on its own.
        void AwaitFreedom() =>
            other.Await<m_map_update_role_toc>(static update => update.role is { role_id: 10002, team_state: 2 });
    }

    /// <summary>Members farther from each other would walk into the others when they follow.</summary>
    [Fact]
    public void A_team_arrives_close_together_but_nobody_inside_another()
    {
        using var other = ByteClient.InTown(server, "小乙");
        using var third = ByteClient.InTown(server, "阿丙");
        Invite(client, 10001, other, 10002);
        Invite(client, 10001, third, 10003);
        client.Send(new m_team_invite_join_tos { player_id = Fisher });
        Assert.Equal((1, 2), StateOf(Fisher));
        client.Send(new m_map_change_map_tos { change_id = 1002 });
        // Overwritten by each member, so in the end it holds the last arrival, which shows the
        // whole team in place.
        m_map_enter_toc? arrival = null;
        foreach (var member in new[] { other, third })
        {
            member.Await<m_team_call_back_notice_toc>();
            member.Send(new m_team_handle_call_back_tos { is_agree = true });
            arrival = member.Await<m_map_enter_toc>(static enter => enter.return_self);
        }
        // The other roles do not contain the arriving one, so it is appended. The team number
        // sorts out townspeople of the map who belong to no team.
        Vector2[] places =
        [
            .. arrival!.other_roles!.Append(arrival.map_role).Where(static role => role!.team_id == 1)
                .Select(static role => new Vector2(role!.pos!.tx, role.pos.tz)),
        ];
        // Captain, two players and the townsperson.
        Assert.Equal(4, places.Length);
        // Compares each pair once, six for four places. Below 0.9 two figures would stand in each
        // other; above 1.5 they would be too far apart.
        for (var i = 0; i < places.Length; i++)
            foreach (var place in places[(i + 1)..]) Assert.InRange(Vector2.Distance(places[i], place), 0.9f, 1.5f);
    }

    [Fact]
    public void A_third_member_gets_a_place_since_the_way_to_the_second_one_could_end_inside_the_captain()
    {
        using var other = ByteClient.InTown(server, "小乙");
        using var third = ByteClient.InTown(server, "阿丙");
        Invite(client, 10001, other, 10002);
        Invite(client, 10001, third, 10003);
        // The flight that places the third member has to come before this marker's answer.
        third.Send(new m_bag_get_bag_info_tos());
        Assert.Contains("m_map_fly2_toc", third.Until("m_bag_get_bag_info_toc"));
    }

    /// <summary>The clients would put them right into the new captain.</summary>
    [Fact]
    public void Members_far_from_a_new_captain_are_brought_beside()
    {
        using var other = ByteClient.InTown(server, "小乙");
        Invite(client, 10001, other, 10002);
        client.Send(new m_team_invite_join_tos { player_id = Fisher });
        Assert.Equal((1, 2), StateOf(Fisher));
        // The player who will lead walks away from the captain and the companion first.
        other.Send(new m_map_move_tos { map_id = 1001, x = 0, z = 13 });
        // Waits until the walk has been handled; handing over earlier would find the three still
        // close together.
        client.Await<m_map_move_toc>();
        client.Send(new m_team_set_leader_tos { member_id = 10002 });
        client.Send(new m_bag_get_bag_info_tos());
        // Exactly two flights: one for the old captain and one for the companion, who are now the
        // members.
        Assert.Equal(2, client.Until("m_bag_get_bag_info_toc").Count(static message => message == "m_map_fly2_toc"));
    }

    /// <summary>The new captain may also fight there at that moment, or look for treasures, which takes no company.</summary>
    [Theory]
    [InlineData(1002, false)]
    [InlineData(1002, true)]
    [InlineData(1004, false)]
    public void Members_come_to_a_new_captain_on_another_map(int map, bool isFighting)
    {
        using var other = ByteClient.InTown(server, "小乙");
        Invite(client, 10001, other, 10002);
        other.Send(new m_map_change_map_tos { change_id = map });
        // The journey of a member on its own sets it free; the captain sees state 2 before handing
        // over.
        client.Await<m_map_update_role_toc>(static update => update.role is { role_id: 10002, team_state: 2 });
        if (isFighting) other.Send(new m_fight_enter_tos { type = 1, copy_id = 2001 });
        client.Send(new m_team_set_leader_tos { member_id = 10002 });
        // Who flies to another place on the same map still waits for the call.
        client.Send(new m_map_fly2_tos { map_id = 1001, x = 5, z = 6 });
        client.Await<m_map_fly2_toc>();
        // The server frees waiting members every second.
        Thread.Sleep(1200);
        // In these two cases the call can come only when the new captain is back from the fight or
        // has left the treasures. On map 1002 without a fight nothing more is needed.
        if (isFighting) other.Send(new m_fight_exit_tos());
        else if (map == 1004) other.Send(new m_map_change_map_tos { change_id = South });
        // The new captain sends the marker, not the waiting client: it then follows that player's
        // own journey or fight end, and a call set off by those comes before it.
        other.Send(new m_chat_send_chat_tos { channel = 1, content = "到了" });
        Assert.Contains("m_team_call_back_notice_toc", client.Until("m_chat_receive_chat_toc"));
    }

    [Fact]
    public void A_captain_who_hands_over_among_the_treasures_follows_the_new_one_out()
    {
        using var other = ByteClient.InTown(server, "小乙");
        Invite(client, 10001, other, 10002);
        // Both go among the treasures separately, since nobody is called there.
        Travel(client, Treasures);
        Travel(other, Treasures);
        client.Send(new m_team_set_leader_tos { member_id = 10002 });
        client.Await<m_team_set_leader_toc>();
        // The server frees waiting members every second.
        server.Pass(1);
        Travel(other, South);
        client.Await<m_team_call_back_notice_toc>();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_member_who_went_away_follows_again_as_soon_as_both_have_met(bool comesBack)
    {
        // Covers both ways to meet again: the member returns to the town, or the captain goes
        // where the member is.
        using var other = ByteClient.InTown(server, "小乙");
        Invite(client, 10001, other, 10002);
        Travel(other, Treasures);
        if (comesBack) Travel(other, Home);
        else Travel(client, Treasures);
        // The meeting alone has to bind the member again, so this next journey of the captain
        // calls it.
        Travel(client, South);
        other.Await<m_team_call_back_notice_toc>();
    }

    /// <summary>On a slow net the call and the wish to travel can cross.</summary>
    [Fact]
    public void A_member_who_travels_elsewhere_during_a_call_stays_there()
    {
        using var other = ByteClient.InTown(server, "小乙");
        Invite(client, 10001, other, 10002);
        Travel(client, North);
        other.Await<m_team_call_back_notice_toc>();
        // The member chooses another map before its answer to the call arrives. Travel uses up
        // this arrival, so a further one below could come only from the outdated call.
        Travel(other, South);
        other.Send(new m_team_handle_call_back_tos { is_agree = true });
        other.Send(new m_bag_get_bag_info_tos());
        Assert.DoesNotContain("m_map_enter_toc", other.Until("m_bag_get_bag_info_toc"));
    }

    [Fact]
    public void Members_who_fight_while_their_captain_enters_or_leaves_the_treasures_follow_afterwards()
    {
        using var other = ByteClient.InTown(server, "小乙");
        Invite(client, 10001, other, 10002);
        // First the captain enters the treasures during the member's fight. The result is not
        // needed here; what counts is that the member is still called when the captain leaves
        // them.
        Fight(Treasures);
        AwaitTick();
        Travel(client, North);
        other.Await<m_team_call_back_notice_toc>();
        // The captain is among the treasures again before the member agrees, so the answer comes
        // when there is no captain to follow.
        Travel(client, Treasures);
        other.Send(new m_team_handle_call_back_tos { is_agree = true });
        AwaitTick();
        // Now the captain leaves the treasures during the member's fight, and the member has to
        // return straight to the captain's map.
        Assert.Equal(North, Fight(North));

        // The server frees waiting members every second.
        static void AwaitTick() => Thread.Sleep(1200);

        // The captain travels while the other player fights; returns the map on which that player
        // arrives afterwards.
        int Fight(int captainGoesTo)
        {
            other.Send(new m_fight_enter_tos { type = 1, copy_id = 2001 });
            other.Await<m_fight_start_toc>();
            Travel(client, captainGoesTo);
            other.Send(new m_fight_exit_tos());
            return other.Await<m_map_enter_toc>(static enter => enter.return_self).map_id;
        }
    }

    [Fact]
    public async Task A_second_login_takes_the_hero_from_a_client_that_still_acts()
    {
        // Keeps the first client busy on another thread, so that the second login falls among its
        // journeys. Even rounds go to 1001 and odd ones to 1002.
        var journeys = Task.Run(() =>
        {
            for (var i = 0; i < 3000; i++) client.Send(new m_map_change_map_tos { change_id = 1001 + i % 2 });
        });
        // The same default account, so this client takes over hero 10001.
        using var other = ByteClient.InTown(server);
        // Nothing may be sent by the first client any more while the maps are looked at below.
        await journeys;
        client.Await<m_client_close_toc>();
        // The old session could have left a figure on either map, so both are visited. The hero
        // itself is not among the other roles there; finding 10001 would mean a double.
        foreach (var map in new[] { 1002, 1001 })
        {
            other.Send(new m_map_change_map_tos { change_id = map });
            var arrival = other.Await<m_map_enter_toc>(enter => enter.return_self && enter.map_id == map);
            Assert.DoesNotContain(arrival.other_roles!, static role => role!.role_id == 10001);
        }
    }

    /// <summary>Two players in the same far place kept the server searching for a way back, without end.</summary>
    [Theory]
    [InlineData(1e30f)]
    [InlineData(float.NaN)]
    public void A_place_beyond_all_maps_reaches_nobody(float x)
    {
        using var other = ByteClient.InTown(server, "小乙");
        // Neither the walk nor the flight to the far place may be passed on. The first step and
        // the first flight that the other player receives must be the later ones, with x = 9 and x
        // = 8.
        client.Send(new m_map_move_tos { map_id = 1001, x = x });
        client.Send(new m_map_fly2_tos { map_id = 1001, x = x });
        client.Send(new m_map_move_tos { map_id = 1001, x = 9 });
        Assert.Equal(9, other.Await<m_map_move_toc>(static step => step.role_id == 10001).x);
        client.Send(new m_map_fly2_tos { map_id = 1001, x = 8 });
        Assert.Equal(8, other.Await<m_map_fly2_toc>().x);
    }

    /// <summary>The message with all players of the map would be too long to send.</summary>
    [Fact]
    public void An_endless_name_keeps_nobody_out_of_the_town()
    {
        // Lets the newcomer create the hero itself, which is the way to choose a name.
        server.GivesHeroes = false;
        using var newcomer = new ByteClient(server);
        newcomer.Send(new m_client_login_tos { account = "小乙" });
        // The character takes three bytes in UTF-8, so the name alone comes to 65,400 bytes.
        newcomer.Send(new m_client_create_role_tos { job = 10002, rolename = new string('乙', 21_800) });
        newcomer.Await<m_map_enter_toc>();
        // Arriving is the check: InTown has to get into the town although the hero with the long
        // name is there.
        using var next = ByteClient.InTown(server);
    }

    [Fact]
    public void A_player_who_logs_out_or_takes_another_account_leaves_no_figure_behind()
    {
        using var other = ByteClient.InTown(server, "小乙");
        // Taking another account on the same connection must remove hero 10002 for the others,
        // although the client has not logged out.
        other.Send(new m_client_login_tos { account = "阿丙" });
        client.Await<m_map_role_quit_toc>(static quit => quit.role_id == 10002);
        other.Send(new m_client_select_tos());
        other.Send(new m_client_logout_tos());
        client.Await<m_map_role_quit_toc>(static quit => quit.role_id == 10003);
        // After the logout this connection has no hero, so the journey must bring no figure into
        // the town.
        other.Send(new m_map_change_map_tos { change_id = 1001 });
        other.Send(new m_fight_hang_up_tos());
        // Two markers are needed: this one shows that the journey request has been handled, and
        // the bag answer that everything meant for the watching client has arrived.
        other.Await<m_fight_hang_up_toc>();
        client.Send(new m_bag_get_bag_info_tos());
        Assert.DoesNotContain("m_map_enter_toc", client.Until("m_bag_get_bag_info_toc"));
    }

    /// <summary>The others would lose their connections under so many messages.</summary>
    [Fact]
    public void A_client_that_sends_without_a_pause_has_to_wait()
    {
        for (var i = 0; i < 5000; i++) client.Send(new m_chat_send_chat_tos { channel = 1, content = "卖伞" });
        // SpinUntil gives false when the time is over. So the journal must stay at 1000 or below
        // for a whole second although 5000 messages were sent.
        Assert.False(SpinWait.SpinUntil(() => server.Journal.Length > 1000, TimeSpan.FromSeconds(1)));
    }

    [Fact]
    public void Players_arrive_beside_each_other()
    {
        using var other = ByteClient.InTown(server, "小乙");
        // The message that announces a newcomer lists just that one role, which Single confirms.
        var newcomer = client.Await<m_map_enter_toc>(static enter => enter.other_roles!.Any(static role => role!.role_id == 10002))
            .other_roles!.Single()!;
        // The first player has not moved and stands at the arrival place (0, 2).
        Assert.InRange(Vector2.Distance(new Vector2(0, 2), new Vector2(newcomer.pos!.tx, newcomer.pos.tz)), 1, 3);
    }

    [Fact]
    public void A_newcomer_does_not_arrive_inside_the_companion_of_another_player()
    {
        // The companion then stands where players arrive.
        var (newcomer, companion) = ArriveAfterWalkWithCompanion(-1, 3);
        // The lower limit is the point here: less than 0.8 would put the two figures into each
        // other. The upper one only rules out a place far off.
        Assert.InRange(Vector2.Distance(newcomer, companion), 0.8f, 10);
    }

    [Fact]
    public void A_player_does_not_return_from_a_fight_into_a_townsperson()
    {
        client.Send(new m_map_change_map_tos { change_id = North });
        // One townsperson is the only other role on this map; its place is read from the arrival.
        var place = client.Await<m_map_enter_toc>(static enter => enter.map_id == North).other_roles!.Single()!.pos!;
        // The player stands exactly on the townsperson before the fight, so returning to the old
        // place unchanged would fail.
        client.Send(new m_map_move_tos { map_id = North, x = place.tx, z = place.tz });
        client.Send(new m_fight_enter_tos { type = 1, copy_id = 2001 });
        client.Send(new m_fight_exit_tos());
        var back = client.Await<m_map_enter_toc>(static enter => enter.return_self);
        var (own, person) = (back.map_role!.pos!, back.other_roles!.Single()!.pos!);
        Assert.InRange(Vector2.Distance(new Vector2(own.tx, own.tz), new Vector2(person.tx, person.tz)), 0.8f, 10);
    }

    [Fact]
    public void A_player_whose_connection_was_lost_hears_where_the_others_went()
    {
        using var other = ByteClient.InTown(server, "小乙");
        // The action runs while the connection is down. The bag answer at its end makes sure that
        // the server has handled the other player's step before the client returns.
        client.Reconnect(server, () =>
        {
            other.Send(new m_map_move_tos { map_id = 1001, x = 5, z = 6 });
            other.Send(new m_bag_get_bag_info_tos());
            other.Await<m_bag_get_bag_info_toc>();
        });
        // The step was made during the gap, so it has to be delivered afterwards.
        var step = client.Await<m_map_move_toc>();
        Assert.Equal((10002, 5, 6), (step.role_id, step.x, step.z));
    }

    [Fact]
    public void Chat_messages_reach_all_players()
    {
        using var other = ByteClient.InTown(server, "小乙");
        client.Send(new m_chat_send_chat_tos { channel = 2, content = "有人吗？" });
        Assert.Equal(("有人吗？", 10001L), (other.Await<m_chat_receive_chat_toc>().content, 10001L));
        // Players in a fight still receive what is said outside.
        client.Send(new m_fight_enter_tos { type = 1, copy_id = 2001 });
        client.Await<m_fight_start_toc>();
        other.Send(new m_chat_send_chat_tos { channel = 2, content = "加油！" });
        client.Await<m_chat_receive_chat_toc>(static words => words.content == "加油！");
        // Words sent to a townsperson are answered by that person.
        client.Send(new m_chat_send_chat_tos { channel = 4, to = Fisher, content = "你好" });
        client.Await<m_chat_receive_chat_toc>(static words => words.from == Fisher);
        // Ten faces are a short message, although their codes are long.
        client.Send(new m_chat_send_chat_tos { channel = 1, content = string.Concat(Enumerable.Repeat("<emoji_smile>", 10)) });
        // Each code has 13 characters, 130 in all, and the message still has to arrive.
        client.Await<m_chat_receive_chat_toc>(static words => words.content.StartsWith('<'));
        // Both are too long: 200 plain characters, and one code of 208. A code does not count as a
        // short face whatever its length.
        foreach (var text in new[] { new string('长', 200), $"<emoji_{new string('a', 200)}>" })
        {
            client.Send(new m_chat_send_chat_tos { channel = 1, content = text });
            client.Await<m_chat_send_chat_toc>(static answer => !answer.succ);
        }
    }

    [Fact]
    public void Others_see_mount_and_pet()
    {
        using var other = ByteClient.InTown(server, "小乙");
        client.Send(new m_horse_select_horse_tos { horse_id = 501 });
        other.Await<m_map_update_role_toc>(static update => update.role is { role_id: 10001, horse_id: 501 });
        client.Send(new m_pet_set_follow_tos { type_id = 2 });
        other.Await<m_map_update_role_toc>(static update => update.role!.pet is { type_id: 2 });
        // Without a type the pet is sent away, and the others see a role with no pet.
        client.Send(new m_pet_set_follow_tos());
        other.Await<m_map_update_role_toc>(static update => update.role!.pet is null);
    }

    [Fact]
    public void A_gift_comes_once_and_others_see_the_level_that_it_brings()
    {
        const int sword = 103;
        using var other = ByteClient.InTown(server, "小乙");
        // The second client takes over the hero; the session of the first one goes on for a while.
        using var successor = ByteClient.InTown(server);
        // Two sessions of one hero exist at this moment. The gift must still arrive as a single
        // sword.
        server.Give(sword);
        Assert.Equal([(sword, 1)],
            successor.Await<m_common_award_notify_toc>().awards!.Select(static award => (award!.key, award.value)));
        // Ten more swords raise the hero to level 21, which other players learn through a role
        // update.
        server.Give([.. Enumerable.Repeat(sword, 10)]);
        other.Await<m_map_update_role_toc>(static update => update.role is { role_id: 10001, level: 21 });
    }

    [Fact]
    public void A_thing_is_gathered_once_and_only_nearby()
    {
        const int jar = 7;
        // Tried from the arrival place, which is too far away: the answer comes, but with nothing
        // gathered.
        client.Send(new m_play_collect_thing_tos { thing_id = jar });
        Assert.Equal(0, client.Await<m_play_collect_thing_toc>().num);
        // Takes the place from the same design tables, so the test follows when the jar is moved.
        // The values are x, height and z, hence indices 0 and 2 below.
        var place = new DesignTables(Path.Combine(AppContext.BaseDirectory, "tables"))
            .Find("SceneEntity", jar)!.Floats("BornPos");
        client.Send(new m_map_move_tos { map_id = 1001, x = place[0], z = place[2] });
        client.Send(new m_play_collect_thing_tos { thing_id = jar });
        Assert.Equal(4, client.Await<m_common_award_notify_toc>().awards![0]!.key);
        // The player still stands beside the jar, so only its having been gathered can give 0 now.
        client.Send(new m_play_collect_thing_tos { thing_id = jar });
        Assert.Equal(0, client.Await<m_play_collect_thing_toc>().num);
    }

    [Fact]
    public void A_chest_whose_carrier_has_just_left_is_answered_too()
    {
        const int treasureZone = 1004, carrier = 10002;
        client.Send(new m_map_change_map_tos { change_id = treasureZone });
        // What the answer says does not matter, only that one comes before the bag answer; a
        // client would otherwise wait for it.
        client.Send(new m_play_collect_thing_tos { thing_id = carrier });
        client.Send(new m_bag_get_bag_info_tos());
        Assert.Contains(nameof(m_play_collect_thing_toc), client.Until(nameof(m_bag_get_bag_info_toc)));
    }

    [Fact]
    public void The_server_moves_a_patrol_until_a_client_does()
    {
        using var other = ByteClient.InTown(server, "小乙");
        using var third = ByteClient.InTown(server, "小丙");
        // Takes whichever patrol the server moves first; until a client reports a step, the server
        // leads it.
        var patrol = client.Await<m_map_npc_move_toc>().npc_id;
        client.Send(new m_map_npc_move_tos { npc_id = patrol, x = 77 });
        // Clients see the step that another client reported, with its odd value 77 as proof of
        // where it came from.
        other.Await<m_map_npc_move_toc>(static step => step.x == 77);
        // A client sends nothing while the patrol rests at a point, and the server must not move it then.
        Thread.Sleep(2500);
        // The captain of another team leads it only afterwards.
        third.Send(new m_map_npc_move_tos { npc_id = patrol, x = 5 });
        // A marker from the same client: once this walk is seen, the patrol step with x = 5 sent
        // before it has been handled too.
        third.Send(new m_map_move_tos { map_id = 1001, x = 9 });
        client.Await<m_map_move_toc>(static step => step.x == 9);
        client.Send(new m_map_npc_move_tos { npc_id = patrol, x = 78 });
        // The next step of the patrol that the other player sees must be 78. A step from the
        // server during the rest, or the 5 from the third client, would come first and fail.
        Assert.Equal(78, other.Await<m_map_npc_move_toc>(step => step.npc_id == patrol).x);
    }

    /// <summary>One player invites another one, who answers; true when that one is in the team then.</summary>
    private static bool Invite(ByteClient captain, long captainId, ByteClient guest, long guestId, bool isAccepted = true)
    {
        // Both must be where an invitation can reach the guest. The team number is taken from the
        // notice, so this works for a new team as well as for one that exists.
        captain.Send(new m_team_invite_join_tos { player_id = guestId });
        var team = guest.Await<m_team_invite_notice_toc>().team_id;
        guest.Send(new m_team_handle_invite_tos { team_id = team, inviter_id = captainId, is_agree = isAccepted });
        // Waiting for the result also makes sure that the answer has been handled before the
        // caller goes on.
        return captain.Await<m_team_invite_result_toc>().is_agree;
    }

    /// <summary>
    /// Returns only after the player's own arrival on that very map, and uses up earlier arrivals
    /// on the way. Later checks for an arrival therefore see new ones only.
    /// </summary>
    private static void Travel(ByteClient player, int map)
    {
        player.Send(new m_map_change_map_tos { change_id = map });
        player.Await<m_map_enter_toc>(enter => enter.return_self && enter.map_id == map);
    }

    /// <summary>
    /// The player walks to a place with a companion, then a newcomer arrives in the town. Returns where the newcomer and the
    /// companion stand.
    /// </summary>
    private (Vector2 Newcomer, Vector2 Companion) ArriveAfterWalkWithCompanion(float x, float z)
    {
        client.Send(new m_team_invite_join_tos { player_id = Fisher });
        Assert.Equal((1, 2), StateOf(Fisher));
        client.Send(new m_map_move_tos { map_id = Home, x = x, z = z });
        // The walk has been handled once this is answered; only then does a second pass in which
        // the companion can follow.
        client.Send(new m_bag_get_bag_info_tos());
        client.Await<m_bag_get_bag_info_toc>();
        server.Pass(1);
        // Disconnected again at the end of the method; the places have been copied into vectors by
        // then.
        using var newcomer = new ByteClient(server);
        newcomer.Send(new m_client_login_tos { account = "小乙" });
        newcomer.Send(new m_client_select_tos());
        var arrival = newcomer.Await<m_map_enter_toc>();
        return (PlaceOf(arrival.map_role!), PlaceOf(arrival.other_roles!.Single(static role => role!.role_id == Fisher)!));

        static Vector2 PlaceOf(p_map_role role) => new(role.pos!.tx, role.pos.tz);
    }

    /// <summary>
    /// Reads the next role update for this id as the first client sees it, and uses it up. A second
    /// call waits for a later change. Job 1 is the captain, 2 a member, and (0, 0) means no team.
    /// </summary>
    private (int Team, int Job) StateOf(long id)
    {
        var role = client.Await<m_map_update_role_toc>(update => update.role_id == id).role!;
        return (role.team_id, role.team_job);
    }

    /// <summary>Walks from a map's first place straight towards others, and returns where walls end the way.</summary>
    private static Vector3 Walk(MapBuilder map, Vector2[] way)
    {
        // Walks on a copy, which is destroyed at the end, so the map of the caller stays whole.
        var place = map.Root.Copy();
        var hero = new SceneObject("hero") { Position = place.Find("Birth")!.Position };
        // The centre lies at half the height, 0.9 of 1.8, so the position of the hero is at its
        // feet.
        var capsule = hero.Add<CapsuleController>();
        (capsule.Centre, capsule.Radius, capsule.Height) = (new Vector3(0, 0.9f, 0), 0.25f, 1.8f);
        foreach (var goal in way)
        {
            // The number of steps ends the walk, not the arrival, since a wall may keep the hero
            // from the goal for good. 400 steps of at most 0.1 reach 40 units.
            for (var i = 0; i < 400; i++)
            {
                var ahead = goal - new Vector2(hero.Position.X, hero.Position.Z);
                // Shortens the step to 0.1: a way of 5 is multiplied by 0.02, and one of 0.05 is
                // left as it is. At the goal the length is 0 and the quotient infinite, so the
                // factor is 1 and the step stays zero.
                ahead *= Math.Min(1, 0.1f / ahead.Length());
                // The downward part keeps the hero on the ground on slopes and steps, and lets it
                // fall where there is none.
                capsule.Move(new Vector3(ahead.X, -0.1f, ahead.Y));
            }
        }
        // Read before the hero is destroyed.
        var end = hero.Position;
        hero.DestroyNow();
        // Several maps are walked one after another in one test, so walls of this one must not
        // remain for the next.
        place.DestroyNow();
        return end;
    }
}
