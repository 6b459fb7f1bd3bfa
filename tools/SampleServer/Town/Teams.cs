using System.Numerics;
using Client;

namespace SampleServer;

/// <summary>The players' teams. On the maps the clients let the members follow their captain.</summary>
internal sealed class Teams(Maps maps)
{
    private const int Captain = 1, Member = 2;
    private const int Apart = 2;
    private const int Largest = 5;

    /// <summary>Texts of the client that say why an invitation fails.</summary>
    private const int IsFull = 1403, IsGone = 1404, IsTaken = 1405;

    private readonly List<p_team> teams = [];
    private readonly List<(p_map_role Person, p_team Team)> coming = [];
    private readonly HashSet<(int Team, long Guest)> invited = [], asking = [];

    /// <summary>Ids of the members who are elsewhere by their own wish. They follow again once they meet the captain.</summary>
    private readonly HashSet<long> strays = [];
    private int latest;

    public void AddRules(RuleBook book)
    {
        maps.Left += player =>
        {
            Quit(player.Role!);
            ForgetInvitations(player.Role!);
        };
        maps.Departed += player =>
        {
            if (CaptainToFollow(player) is not null) strays.Add(player.Role!.role_id);
        };
        maps.Arrived += player =>
        {
            if (Led(player) is { } led) Gather(led, hasJumped: true);
            else if (TeamOf(player.Role) is { } team) Settle(MemberOf(team, player.Role!.role_id)!, team, hasJumped: true);
        };
        book.On<m_team_create_tos>((player, wish) => player.Send(new m_team_create_toc { team = Create(player, wish) }));
        book.On<m_team_querry_tos>((player, _) => player.Send(new m_team_querry_toc { team_list = [.. teams] }));
        book.On<m_team_refresh_info_tos>((player, _) =>
            player.Send(new m_team_refresh_info_toc { team_info = TeamOf(player.Role) }));
        book.On<m_team_invite_join_tos>(Invite);
        book.On<m_team_handle_invite_tos>(AnswerInvitation);
        book.On<m_team_join_tos>(AskToJoin);
        book.On<m_team_handle_request_tos>(AnswerRequest);
        book.On<m_team_quit_tos>((player, _) => Quit(player.Role!));
        book.On<m_team_kick_member_tos>((player, wish) =>
        {
            if (FindLed(player, wish.member_id) is not { } role) return;
            maps.FindPlayer(wish.member_id)?.Send(new m_team_kick_member_toc { member_id = wish.member_id });
            Quit(role);
        });
        book.On<m_team_set_leader_tos>((player, wish) =>
        {
            if (FindLed(player, wish.member_id) is not { } role) return;
            if (maps.FindPlayer(wish.member_id) is not null) Lead(TeamOf(role)!, wish.member_id);
            else player.Send(Chat.Words(role, Chat.Whisper, "带路的事，还是你来。"));
        });
        book.On<m_team_handle_call_back_tos>(AnswerCall);
        book.On<m_team_leave_temp_tos>((player, _) => StepAside(player, Apart));
        book.On<m_team_back_to_team_tos>((player, _) => StepAside(player, 0));
    }

    /// <summary>Townsfolk join a moment after the invitation.</summary>
    public void Tick()
    {
        foreach (var (person, team) in coming)
            if (!Join(team, person) && teams.Contains(team) && IsOver(team)) End(team);
        coming.Clear();
        foreach (var team in teams) Gather(team);
        LeadTownsfolk();
    }

    private static p_team_member? MemberOf(p_team team, long id) => Array.Find(team.members!, member => member!.role_id == id);

    private p_team? TeamOf(p_map_role? role) => teams.Find(team => team.team_id == role?.team_id);

    /// <summary>Whether the role is in a team with others. A player alone in one is free to join another.</summary>
    private bool HasCompany(p_map_role role) => TeamOf(role) is { members.Length: > 1 };

    private Player? CaptainOf(p_team team) =>
        maps.FindPlayer(Array.Find(team.members!, static member => member!.team_job == Captain)!.role_id);

    private p_team? Led(Player player) => player.Role is { team_job: Captain } role ? TeamOf(role) : null;

    /// <summary>The role of a member of the team that the player leads; null if the id is not a member's.</summary>
    private p_map_role? FindLed(Player player, long id) =>
        Led(player) is { } team && MemberOf(team, id) is not null ? maps.Find(id) : null;

    private p_team Create(Player player, m_team_create_tos wish)
    {
        if (TeamOf(player.Role) is { } old) return old;
        var team = new p_team
        {
            team_id = ++latest,
            mission_model = wish.mission_model,
            mission_param = wish.mission_param,
            min_level = wish.min_level,
            max_level = wish.max_level,
            members = [],
            create_time = (int)DateTimeOffset.UtcNow.ToUnixTimeSeconds(),
        };
        teams.Add(team);
        Join(team, player.Role!);
        return team;
    }

    private void Invite(Player player, m_team_invite_join_tos wish)
    {
        var guest = maps.Find(wish.player_id);
        // The guest's own invitation is still on its way to the player: both want the same.
        if (TeamOf(guest) is { } theirs && invited.Contains((theirs.team_id, player.Role!.role_id)))
        {
            AnswerInvitation(player, new() { team_id = theirs.team_id, inviter_id = wish.player_id, is_agree = true });
            return;
        }
        var other = maps.FindPlayer(wish.player_id);
        // The client of a guest who has just gone to another map no longer knows the player.
        var hasLeft = other?.SharesMapWith(player) == false;
        var problem = guest is null || guest == player.Role || hasLeft ? IsGone
            : HasCompany(guest) ? IsTaken
            : TeamOf(player.Role) is { members.Length: Largest } ? IsFull : 0;
        player.Send(new m_team_invite_join_toc
        {
            succ = problem == 0,
            reason = problem == 0 ? null : new p_msg { id = problem },
        });
        if (problem != 0) return;
        var team = TeamOf(player.Role) ?? Create(player, new m_team_create_tos());
        if (other is not null)
        {
            invited.Add((team.team_id, wish.player_id));
            other.Send(new m_team_invite_notice_toc
            {
                team_id = team.team_id,
                invite_info = new p_invite_info { inviter_id = player.Role!.role_id, inviter_name = player.Role.role_name },
            });
        }
        else coming.Add((guest!, team));
    }

    private void AnswerInvitation(Player player, m_team_handle_invite_tos answer)
    {
        var role = player.Role!;
        var team = invited.Remove((answer.team_id, role.role_id)) ? teams.Find(team => team.team_id == answer.team_id) : null;
        var joins = answer.is_agree && team is not null && Join(team, role);
        var isDone = joins || !answer.is_agree;
        var problem = team is { members.Length: Largest } ? IsFull : IsGone;
        player.Send(new m_team_handle_invite_toc { succ = isDone, reason = isDone ? null : new p_msg { id = problem } });
        if (team is null) return;
        // Who found no more room has not declined.
        if (isDone && MemberOf(team, answer.inviter_id) is not null)
        {
            maps.FindPlayer(answer.inviter_id)?.Send(
                new m_team_invite_result_toc { player_id = role.role_id, player_name = role.role_name, is_agree = joins });
        }
        if (IsOver(team)) End(team);
    }

    private void AskToJoin(Player player, m_team_join_tos wish)
    {
        var team = teams.Find(team => team.team_id == wish.team_id);
        var captain = team is null ? null : CaptainOf(team);
        player.Send(new m_team_join_toc { succ = captain is not null, team_id = wish.team_id });
        if (captain is null) return;
        asking.Add((wish.team_id, player.Role!.role_id));
        captain.Send(new m_team_join_request_toc { player = Describe(player.Role) });
    }

    private void AnswerRequest(Player player, m_team_handle_request_tos answer)
    {
        if (Led(player) is not { } team || !asking.Remove((team.team_id, answer.player_id))) return;
        player.Send(new m_team_handle_request_toc { player_id = answer.player_id, is_allowed = answer.is_allowed });
        if (answer.is_allowed && maps.FindPlayer(answer.player_id) is { } guest) Join(team, guest.Role!);
    }

    private bool Join(p_team team, p_map_role role)
    {
        if (HasCompany(role) || TeamOf(role) == team || team.members!.Length == Largest || !teams.Contains(team)) return false;
        Quit(role);
        strays.Remove(role.role_id);
        (role.team_id, role.team_job) = (team.team_id, team.members.Length == 0 ? Captain : Member);
        var member = Describe(role);
        Send(team, new m_team_notice_new_member_toc { member = member });
        team.members = [.. team.members, member];
        maps.FindPlayer(role.role_id)?.Send(new m_team_notice_new_team_toc { team_info = team });
        Settle(member, team, hasJumped: true);
        maps.Show(role);
        ForgetInvitations(role);
        return true;
    }

    /// <summary>
    /// The client of a guest who joins a team or leaves does the same. A captain who still waits alone is free again.
    /// </summary>
    private void ForgetInvitations(p_map_role guest)
    {
        asking.RemoveWhere(request => request.Guest == guest.role_id);
        foreach (var team in teams.FindAll(team => invited.Remove((team.team_id, guest.role_id)) && IsOver(team))) End(team);
    }

    private void Quit(p_map_role role)
    {
        if (TeamOf(role) is not { } team) return;
        Send(team, new m_team_quit_toc { member_id = role.role_id });
        var wasCaptain = role.team_job == Captain;
        (role.team_id, role.team_job, role.team_state) = (0, 0, 0);
        team.members = [.. team.members!.Where(member => member!.role_id != role.role_id)];
        maps.Show(role);
        var next = Array.Find(team.members, member => maps.FindPlayer(member!.role_id) is not null);
        if (next is null || IsOver(team)) End(team);
        else if (wasCaptain) Lead(team, next.role_id);
    }

    /// <summary>Whether only one member is left, without an open invitation.</summary>
    private bool IsOver(p_team team) =>
        team.members!.Length == 1 && !invited.Any(invitation => invitation.Team == team.team_id);

    private void End(p_team team)
    {
        teams.Remove(team);
        foreach (var member in team.members!)
        {
            if (maps.Find(member!.role_id) is not { } role) continue;
            (role.team_id, role.team_job, role.team_state) = (0, 0, 0);
            maps.Show(role);
        }
    }

    private void Lead(p_team team, long captain)
    {
        Send(team, new m_team_set_leader_toc { member_id = captain });
        // The new captain may have walked alone.
        MemberOf(team, captain)!.state = maps.Find(captain)!.team_state = 0;
        foreach (var member in team.members!)
        {
            if (maps.Find(member!.role_id) is not { } role) continue;
            member.team_job = role.team_job = member.role_id == captain ? Captain : Member;
            maps.Show(role);
        }
        Gather(team, hasJumped: true);
    }

    /// <summary>
    /// Whether the player is in the treasure zone. The client there reports only the first player near the hero, which would
    /// always be a companion.
    /// </summary>
    private static bool WalksAlone(Player player) => player.Map == Townsfolk.TreasureZone;

    private void StepAside(Player player, int state)
    {
        if (TeamOf(player.Role) is not { } team) return;
        var member = MemberOf(team, player.Role!.role_id)!;
        member.state = state;
        Send(team, state == Apart
            ? new m_team_leave_temp_toc { member_id = member.role_id, state = state }
            : new m_team_back_to_team_toc { member_id = member.role_id, state = state });
        Settle(member, team);
    }

    /// <summary>
    /// The member's place, counted from the captain's. Captain and members stand in a ring, all so near each other that the
    /// clients leave each member there, in whatever order they follow.
    /// </summary>
    private Vector2 OffsetFrom(Player captain, p_map_role member)
    {
        // A little less than the distances at which the clients let a member catch up.
        const float onFoot = 1.45f, mounted = 3.6f;
        var members = TeamOf(member)!.members!;
        var followers = members.Where(static other => other!.team_job == Member).Select(static other => other!.role_id).ToList();
        var number = 1 + followers.IndexOf(member.role_id);
        var width = 2 * MathF.Sin(MathF.PI * (members.Length / 2) / members.Length);
        // Townsfolk ride when the captain does, but perhaps not yet.
        var rides = (maps.FindPlayer(member.role_id) is null ? captain.Role! : member).horse_id > 0;
        return (OnRing(number) - OnRing(0)) / width * (rides ? mounted : onFoot);

        // The captain stands at the left and farther from the camera, so that the others leave the captain's figure free.
        Vector2 OnRing(int place)
        {
            var (sin, cos) = MathF.SinCos(place * MathF.Tau / members.Length - MathF.PI / 4);
            return new Vector2(sin, cos);
        }
    }

    private void Gather(p_team team, bool hasJumped = false)
    {
        foreach (var member in team.members!) Settle(member!, team, hasJumped);
    }

    /// <summary>
    /// The one rule of following. It looks at how things are, not at what happened, and holds every second and after each jump:
    /// members come to their captain's map and walk there in line, except strays and those who stepped aside. Among treasures
    /// none follows. While the captain is elsewhere, fights or has lost the connection, members walk freely: otherwise the
    /// clients would hold them in place.
    /// </summary>
    /// <param name="hasJumped">
    /// Whether the member or the captain has just come to this place, the team or the lead, so that both may be far apart.
    /// </param>
    private void Settle(p_team_member member, p_team team, bool hasJumped = false)
    {
        if (maps.Find(member.role_id) is not { } role || CaptainOf(team) is not { } captain) return;
        var isHere = maps.ShareMap(role, captain);
        if (isHere) strays.Remove(member.role_id);
        if (role == captain.Role) return;

        var follows = member.state == 0 && !strays.Contains(member.role_id) && !WalksAlone(captain);
        var state = follows && isHere && captain is { Fight: null, Session.Connection: not null } ? 0 : Apart;
        var linesUp = state == 0 && (hasJumped || role.team_state != state);
        // A third member would walk towards the second one, and might stop inside the captain.
        var needsPlace = linesUp && (team.members!.Length > 2 || Maps.NeedsPlace(role, captain));
        if (needsPlace || (follows && !isHere)) maps.Bring(role, captain, OffsetFrom(captain, role));
        if (role.team_state == state) return;
        role.team_state = state;
        maps.Show(role);
    }

    private void AnswerCall(Player player, m_team_handle_call_back_tos answer)
    {
        if (player.Fight is not null || CaptainToFollow(player) is not { } captain || player.SharesMapWith(captain)) return;
        // Since the call the player has chosen another way.
        if (strays.Contains(player.Role!.role_id)) return;
        if (answer.is_agree)
            maps.GoTo(player, captain.Map, captain.MapParameter, Maps.PlaceBeside(captain, OffsetFrom(captain, player.Role)));
        // Or else the next second would bring the same call.
        else strays.Add(player.Role.role_id);
    }

    /// <summary>A member's captain; null while the captain is on the treasure map.</summary>
    private Player? CaptainToFollow(Player player) =>
        player.Role is { team_job: Member } role && CaptainOf(TeamOf(role)!) is { } captain && !WalksAlone(captain)
            ? captain : null;

    /// <summary>
    /// Townsfolk walk beside their captain, and ride when the captain does: on foot they would walk among the legs of the mount.
    /// </summary>
    private void LeadTownsfolk()
    {
        foreach (var person in maps.People)
        {
            var captain = TeamOf(person.Role) is { } team ? CaptainOf(team) : null;
            // The clients move a person in line by themselves; only newcomers hear of the place.
            if (captain is not null && person.Role.team_state == 0)
                person.Role.pos = Maps.ToPos(Maps.PlaceBeside(captain, OffsetFrom(captain, person.Role)));
            var mount = captain?.Role!.horse_id ?? person.OwnMount;
            if (person.Role.horse_id == mount) continue;
            person.Role.horse_id = mount;
            maps.Show(person.Role);
        }
    }

    private void Send(p_team team, BaseToSC message)
    {
        foreach (var member in team.members!) maps.FindPlayer(member!.role_id)?.Send(message);
    }

    private static p_team_member Describe(p_map_role role) => new()
    {
        role_id = role.role_id,
        role_name = role.role_name,
        hero_type = role.hero_type,
        level = role.level,
        team_job = role.team_job,
        fashion_style = role.fashion,
    };
}
