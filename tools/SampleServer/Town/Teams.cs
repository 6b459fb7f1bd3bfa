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
    private readonly HashSet<(int Team, long Guest)> invited = [];
    private int latest;

    public void AddRules(RuleBook book)
    {
        maps.Left += player => Quit(player.Role!);
        maps.Arrived += BringFollowers;
        book.On<m_team_create_tos>((player, wish) => player.Send(new m_team_create_toc { team = Create(player, wish) }));
        book.On<m_team_querry_tos>((player, _) => player.Send(new m_team_querry_toc { team_list = [.. teams] }));
        book.On<m_team_refresh_info_tos>((player, _) => player.Send(new m_team_refresh_info_toc { team_info = TeamOf(player.Role) }));
        book.On<m_team_invite_join_tos>(Invite);
        book.On<m_team_handle_invite_tos>(AnswerInvitation);
        book.On<m_team_join_tos>(AskToJoin);
        book.On<m_team_handle_request_tos>(AnswerRequest);
        book.On<m_team_quit_tos>((player, _) => Quit(player.Role!));
        book.On<m_team_kick_member_tos>((player, wish) =>
        {
            if (Led(player) is { } team && MemberOf(team, wish.member_id) is not null && maps.Find(wish.member_id) is { } role) Quit(role);
        });
        book.On<m_team_set_leader_tos>((player, wish) =>
        {
            if (Led(player) is not { } team || MemberOf(team, wish.member_id) is null || maps.FindPlayer(wish.member_id) is null) return;
            Lead(team, wish.member_id);
        });
        book.On<m_team_leave_temp_tos>((player, _) => StepAside(player, Apart));
        book.On<m_team_back_to_team_tos>((player, _) => StepAside(player, 0));
    }

    /// <summary>Townsfolk join a moment after the invitation.</summary>
    public void Tick()
    {
        foreach (var (person, team) in coming) Join(team, person);
        coming.Clear();
        MountTownsfolk();
    }

    private static p_team_member? MemberOf(p_team team, long id) => Array.Find(team.members!, member => member!.role_id == id);

    private p_team? TeamOf(p_map_role? role) => teams.Find(team => team.team_id == role?.team_id);

    private p_team? Led(Player player) => player.Role is { team_job: Captain } role ? TeamOf(role) : null;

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
        var team = TeamOf(player.Role) ?? Create(player, new m_team_create_tos());
        var guest = maps.Find(wish.player_id);
        var problem = guest is null ? IsGone : guest.team_id != 0 ? IsTaken : team.members!.Length == Largest ? IsFull : 0;
        player.Send(new m_team_invite_join_toc { succ = problem == 0, reason = problem == 0 ? null : new p_msg { id = problem } });
        if (problem != 0) return;
        if (maps.FindPlayer(wish.player_id) is { } other)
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
        maps.FindPlayer(answer.inviter_id)?.Send(new m_team_invite_result_toc
        {
            player_id = player.Role!.role_id,
            player_name = player.Role.role_name,
            is_agree = answer.is_agree,
        });
        var isInvited = invited.Remove((answer.team_id, player.Role!.role_id));
        var team = answer.is_agree && isInvited ? teams.Find(team => team.team_id == answer.team_id) : null;
        var isDone = team is not null || !answer.is_agree;
        player.Send(new m_team_handle_invite_toc { succ = isDone, reason = isDone ? null : new p_msg { id = IsGone } });
        if (team is not null) Join(team, player.Role!);
    }

    private void AskToJoin(Player player, m_team_join_tos wish)
    {
        var team = teams.Find(team => team.team_id == wish.team_id);
        var captain = team is null ? null : maps.FindPlayer(Array.Find(team.members!, static member => member!.team_job == Captain)!.role_id);
        player.Send(new m_team_join_toc { succ = captain is not null, team_id = wish.team_id });
        captain?.Send(new m_team_join_request_toc { player = Describe(player.Role!) });
    }

    private void AnswerRequest(Player player, m_team_handle_request_tos answer)
    {
        if (Led(player) is not { } team) return;
        player.Send(new m_team_handle_request_toc { player_id = answer.player_id, is_allowed = answer.is_allowed });
        if (answer.is_allowed && maps.FindPlayer(answer.player_id) is { } guest) Join(team, guest.Role!);
    }

    private void Join(p_team team, p_map_role role)
    {
        if (role.team_id != 0 || team.members!.Length == Largest || !teams.Contains(team)) return;
        (role.team_id, role.team_job) = (team.team_id, team.members.Length == 0 ? Captain : Member);
        var member = Describe(role);
        Send(team, new m_team_notice_new_member_toc { member = member });
        team.members = [.. team.members, member];
        maps.FindPlayer(role.role_id)?.Send(new m_team_notice_new_team_toc { team_info = team });
        maps.Show(role);
    }

    private void Quit(p_map_role role)
    {
        if (TeamOf(role) is not { } team) return;
        Send(team, new m_team_quit_toc { member_id = role.role_id });
        var wasCaptain = role.team_job == Captain;
        (role.team_id, role.team_job, role.team_state) = (0, 0, 0);
        team.members = [.. team.members!.Where(member => member!.role_id != role.role_id)];
        maps.Show(role);
        if (!wasCaptain) return;
        if (Array.Find(team.members, member => maps.FindPlayer(member!.role_id) is not null) is { } next)
        {
            Lead(team, next.role_id);
            return;
        }
        // A team without a player ends.
        teams.Remove(team);
        foreach (var member in team.members)
        {
            if (maps.Find(member!.role_id) is not { } person) continue;
            (person.team_id, person.team_job) = (0, 0);
            maps.Show(person);
        }
    }

    private void Lead(p_team team, long captain)
    {
        Send(team, new m_team_set_leader_toc { member_id = captain });
        foreach (var member in team.members!)
        {
            if (maps.Find(member!.role_id) is not { } role) continue;
            member.team_job = role.team_job = member.role_id == captain ? Captain : Member;
            maps.Show(role);
        }
    }

    private void StepAside(Player player, int state)
    {
        if (TeamOf(player.Role) is not { } team) return;
        MemberOf(team, player.Role!.role_id)!.state = player.Role.team_state = state;
        Send(team, state == Apart
            ? new m_team_leave_temp_toc { member_id = player.Role.role_id, state = state }
            : new m_team_back_to_team_toc { member_id = player.Role.role_id, state = state });
        maps.Show(player.Role);
    }

    /// <summary>
    /// Brings the captain's townsfolk along, in a zigzag behind the captain. Each stands so near the one before it, which it
    /// follows, that the clients leave it there.
    /// </summary>
    private void BringFollowers(Player captain)
    {
        const float onFoot = 1.1f, mounted = 2.6f, depth = 0.7f;
        var apart = captain.Role!.horse_id > 0 ? mounted : onFoot;
        var count = 0;
        foreach (var member in Led(captain)?.members ?? [])
        {
            if (maps.FindPlayer(member!.role_id) is not null || maps.Find(member.role_id) is not { } person) continue;
            count++;
            maps.Bring(person, captain, new Vector2(count % 2, -count * depth) * apart);
        }
    }

    /// <summary>Townsfolk ride when their captain does: on foot they would walk among the legs of the captain's mount.</summary>
    private void MountTownsfolk()
    {
        foreach (var person in maps.People)
        {
            var captain = Array.Find(TeamOf(person.Role)?.members ?? [], static member => member!.team_job == Captain);
            var mount = (captain is null ? null : maps.Find(captain.role_id))?.horse_id ?? person.OwnMount;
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
