using System.Numerics;
using Client;

namespace SampleServer;

/// <summary>The maps that players share: where players and townspeople stand, and what the other players hear of it.</summary>
internal sealed class Maps(DesignTables tables)
{
    /// <summary>The map on which new players begin, and the one behind it.</summary>
    public const int Home = 1001, North = 1002;

    /// <summary>Hundredths of a unit in a second.</summary>
    public const int WalkingSpeed = 350;

    /// <summary>The client's text for a map that is not there.</summary>
    private const int UnknownMap = 1409;

    /// <summary>No map reaches so far from its centre.</summary>
    private const float Beyond = 1000;

    private readonly List<Player> players = [];
    private int seconds;

    /// <summary>The people on the maps that no client plays.</summary>
    public Townsperson[] People { get; } = Townsfolk.All;

    /// <summary>A player has left the game.</summary>
    public event Action<Player>? Left;

    /// <summary>A player goes to another map.</summary>
    public event Action<Player>? Departed;

    /// <summary>A player comes to a map, also back from a fight, or has flown to another place there.</summary>
    public event Action<Player>? Arrived;

    public void AddRules(RuleBook book)
    {
        book.On<m_map_move_tos>(Move);
        book.On<m_map_fly2_tos>(Fly);
        book.On<m_map_change_map_tos>((player, wish) =>
        {
            if (player.Role is null || player.Fight is not null) return;
            var arrival = ArrivalAt(wish.change_id);
            var problem = arrival is null ? new p_msg { id = UnknownMap } : null;
            player.Send(new m_map_change_map_toc { succ = problem is null, reason = problem });
            if (arrival is { } place) GoTo(player, wish.change_id, wish.param, place);
        });
    }

    public void Enter(Player player, Character character)
    {
        // A role has one player: the new one replaces the old.
        if (players.Find(other => other.Role!.role_id == character.Id) is { } old)
        {
            Leave(old);
            if (old != player)
            {
                // The client closes the connection when it reads this. Closed here, the connection could lose the message.
                old.Send(new m_client_close_toc());
                old.Session.HasEnded = true;
            }
        }
        player.Fight = null;
        player.Character = character;
        player.Role = new p_map_role
        {
            role_id = character.Id,
            role_name = character.Name,
            level = character.Level,
            hero_type = character.Hero,
            fashion = character.Clothes,
            pet = character.Pet == 0 ? null : new p_map_pet { type_id = character.Pet, level = character.Level },
            horse_id = character.Horse,
            guild_id = Townsfolk.HomeGuild,
            guild_name = "义馆",
            move_speed_peace = WalkingSpeed,
        };
        GoTo(player, Home, 0, ArrivalAt(Home)!.Value);
    }

    public void Leave(Player player)
    {
        if (!players.Remove(player)) return;
        // The team still sees who leaves it.
        Left?.Invoke(player);
        if (player.IsOnMap) Vanish(player);
    }

    /// <summary>Hides the player from the others on the map; the place is kept.</summary>
    public void Vanish(Player player)
    {
        player.IsOnMap = false;
        SendToOthers(player, new m_map_role_quit_toc { role_id = player.Role!.role_id });
    }

    /// <summary>Brings a player back from a fight: to the place where it began, or to the map's arrival place.</summary>
    public void Return(Player player, bool toArrival)
    {
        if (ArrivalAt(player.Map) is { } arrival)
            player.Role!.pos = ToPos(FindWayBack(player, toArrival ? arrival : PlaceOf(player.Role), arrival));
        Arrive(player);
    }

    /// <summary>The role of a player or townsperson, on any map.</summary>
    public p_map_role? Find(long id) =>
        FindPlayer(id)?.Role ?? Array.Find(People, person => person.Role.role_id == id && person.IsThere)?.Role;

    public Player? FindPlayer(long id) => players.Find(player => player.Role!.role_id == id);

    public IEnumerable<Player> On(int map) => players.Where(player => player.IsOnMap && player.Map == map);

    /// <summary>The other players on the same copy of the map that are not in a fight.</summary>
    public IEnumerable<Player> Beside(Player player) =>
        On(player.Map).Where(other => other != player && other.SharesMapWith(player));

    public void SendToMap(int map, BaseToSC message, Player? except = null)
    {
        foreach (var player in On(map))
            if (player != except) player.Send(message);
    }

    /// <summary>Tells the other players on the player's map. Of several equal maps it is only the player's own.</summary>
    private void SendToOthers(Player player, BaseToSC message)
    {
        foreach (var other in Beside(player)) other.Send(message);
    }

    /// <summary>Tells the players who see a townsperson.</summary>
    private void SendBeside(Townsperson person, BaseToSC message)
    {
        foreach (var player in On(person.Map).Where(person.SharesMapWith)) player.Send(message);
    }

    /// <summary>Tells a player who was away where the others are now, since steps are not repeated.</summary>
    public void ShowPlaces(Player player)
    {
        foreach (var role in RolesBeside(player)) player.Send(Step(role));
    }

    /// <summary>Tells the player and all others on the same copy of the map, also those in a fight.</summary>
    public void SendAround(Player player, BaseToSC message)
    {
        foreach (var other in players)
            if (other.SharesMapWith(player)) other.Send(message);
    }

    public void SendToAllPlayers(BaseToSC message)
    {
        foreach (var player in players) player.Send(message);
    }

    public void SendToTeam(int team, BaseToSC message)
    {
        foreach (var player in players)
            if (player.Role!.team_id == team) player.Send(message);
    }

    /// <summary>Tells all players how a role looks now, and its team and guild.</summary>
    public void Show(p_map_role role) => SendToAllPlayers(new m_map_update_role_toc { role_id = role.role_id, role = role });

    /// <summary>Gives a player things in the town, where the others see a new level at once.</summary>
    public void Give(Player player, params IEnumerable<(int Goods, int Count)> things)
    {
        var level = player.Role!.level;
        player.Give(things);
        if (player.Role.level != level) Show(player.Role);
    }

    /// <summary>Gives one of each of these goods to every player.</summary>
    public void GiveToAll(int[] goods)
    {
        foreach (var player in players) Give(player, goods.Select(static kind => (kind, 1)));
    }

    /// <summary>Whether a player or townsperson is on the leader's copy of the map, or went to a fight from there.</summary>
    public bool ShareMap(p_map_role follower, Player leader) =>
        FindPlayer(follower.role_id)?.SharesMapWith(leader) ?? PersonOf(follower).SharesMapWith(leader);

    /// <summary>
    /// Whether a follower must be brought beside the leader. From far away the clients would put it right into the leader, and
    /// inside the leader they would leave it. Otherwise it walks.
    /// </summary>
    public static bool NeedsPlace(p_map_role follower, Player leader) =>
        Vector3.Distance(PlaceOf(follower), PlaceOf(leader.Role!)) is > 4 or < 0.7f;

    /// <summary>
    /// Brings a follower beside the leader. From another map a player is only called: a client that tells a story answers later.
    /// </summary>
    /// <param name="offset">The follower's place, counted from the leader's.</param>
    public void Bring(p_map_role follower, Player leader, Vector2 offset)
    {
        var place = PlaceBeside(leader, offset);
        if (FindPlayer(follower.role_id) is not { } player) Bring(PersonOf(follower), leader, place);
        else if (player.IsOnMap && !player.SharesMapWith(leader)) player.Send(new m_team_call_back_notice_toc());
        else
        {
            (player.Map, player.MapParameter) = (leader.Map, leader.MapParameter);
            follower.pos = ToPos(FindRoom(player, place));
            // Of a player in a fight or on the way they hear on arrival.
            if (player.IsOnMap) SendAround(player, Flight(player.Map, follower));
        }
    }

    public void Tick()
    {
        seconds++;
        foreach (var person in People)
        {
            var wasThere = person.IsThere;
            person.Visit(seconds);
            if (person.Role.team_id == 0 && person.Map != person.Home)
            {
                SendBeside(person, new m_map_role_quit_toc { role_id = person.Role.role_id });
                person.GoHome();
                wasThere = false;
            }
            if (person.IsThere && !wasThere) SendBeside(person, Arrival(person.Map, person.Role));
            if (!person.IsThere && wasThere) SendBeside(person, new m_map_role_quit_toc { role_id = person.Role.role_id });
            if (!person.IsThere) continue;
            var players = On(person.Map).Select(static player => new Vector2(player.Role!.pos!.tx, player.Role.pos.tz));
            if (person.NextPlace(seconds, players) is { } goal)
                SendBeside(person, new m_map_move_toc { role_id = person.Role.role_id, x = goal.X, z = goal.Y });
        }
    }

    private Townsperson PersonOf(p_map_role role) => Array.Find(People, person => person.Role == role)!;

    private void Bring(Townsperson person, Player leader, Vector3 place)
    {
        person.Role.pos = ToPos(place);
        if (person.SharesMapWith(leader))
        {
            SendBeside(person, Flight(person.Map, person.Role));
            return;
        }
        SendBeside(person, new m_map_role_quit_toc { role_id = person.Role.role_id });
        (person.Map, person.MapParameter) = (leader.Map, leader.MapParameter);
        SendBeside(person, Arrival(person.Map, person.Role));
    }

    /// <summary>Where players stand who arrive on a map; null for a map that is no town.</summary>
    private Vector3? ArrivalAt(int map)
    {
        const int town = 1;
        return tables.Find("Scene", map) is { } scene && scene.Int("Type") == town
            ? new Vector3(scene.Floats("DefaultPos")) : null;
    }

    public static Vector3 PlaceBeside(Player leader, Vector2 offset) =>
        PlaceOf(leader.Role!) + new Vector3(offset.X, 0, offset.Y);

    /// <summary>Announces a role that arrives. The arriving player gets the same message, with `map_role` filled.</summary>
    private static m_map_enter_toc Arrival(int map, p_map_role role) =>
        new() { return_self = false, map_id = map, other_roles = [role] };

    public void GoTo(Player player, int map, long parameter, Vector3 place)
    {
        if (players.Remove(player)) Vanish(player);
        if ((player.Map, player.MapParameter) != (map, parameter)) Departed?.Invoke(player);
        (player.Map, player.MapParameter) = (map, parameter);
        player.Role!.pos = ToPos(FindRoom(player, place));
        players.Add(player);
        Arrive(player);
    }

    /// <summary>The place, or one beside it: all players arrive at the same place, and would stand inside each other.</summary>
    private Vector3 FindRoom(Player player, Vector3 place)
    {
        Vector3[] sides = [default, new(2, 0, 0), new(-2, 0, 0), new(0, 0, -2), new(2, 0, -2), new(-2, 0, -2)];
        return place + Array.Find(sides, side => IsFree(player, place + side));
    }

    /// <summary>
    /// The place, or the first free one on the way from there to the arrival place: beside it there may be a wall or a beast.
    /// </summary>
    private Vector3 FindWayBack(Player player, Vector3 place, Vector3 arrival)
    {
        const float step = 1.2f;
        var length = Vector3.Distance(place, arrival);
        for (var gone = 0f; gone < length; gone += step)
            if (Vector3.Lerp(place, arrival, gone / length) is var free && IsFree(player, free)) return free;
        return FindRoom(player, arrival);
    }

    /// <summary>Whether no other player or townsperson stands there.</summary>
    private bool IsFree(Player player, Vector3 place)
    {
        const int member = 2;
        var own = player.Role!;
        // Members keep their places close to the captain, even among strollers. A captain's companions make room by themselves.
        var people = PeopleBeside(player).Where(person =>
            own.team_job != member && (own.team_id == 0 || person.team_id != own.team_id));
        return Beside(player).Select(static other => other.Role!).Concat(people)
            .All(role => Vector3.Distance(place, PlaceOf(role)) > 0.8f);
    }

    private void Arrive(Player player)
    {
        Arrived?.Invoke(player);
        player.IsOnMap = true;
        player.Send(new m_map_enter_toc
        {
            map_id = player.Map,
            map_param = player.MapParameter,
            map_role = player.Role,
            other_roles = RolesBeside(player),
        });
        SendToOthers(player, Arrival(player.Map, player.Role!));
    }

    private p_map_role[] RolesBeside(Player player) =>
    [
        .. Beside(player).Select(static other => other.Role!),
        .. PeopleBeside(player),
    ];

    private IEnumerable<p_map_role> PeopleBeside(Player player) =>
        People.Where(person => person.SharesMapWith(player) && person.IsThere).Select(static person => person.Role);

    private static Vector3 PlaceOf(p_map_role role) => new(role.pos!.tx, role.pos.ty, role.pos.tz);

    /// <summary>Whether the numbers of a client can be a place on a map; NaN can't.</summary>
    public static bool IsPlace(float x, float y, float z) => Math.Abs(x) < Beyond && Math.Abs(y) < Beyond && Math.Abs(z) < Beyond;

    public static p_pos ToPos(Vector3 place) => new() { tx = place.X, ty = place.Y, tz = place.Z };

    private void Move(Player player, m_map_move_tos step)
    {
        if (player.Role?.pos is not { } place || step.map_id != player.Map || !IsPlace(step.x, step.y, step.z)) return;
        (place.tx, place.ty, place.tz) = (step.x, step.y, step.z);
        SendToOthers(player, Step(player.Role));
    }

    private static m_map_move_toc Step(p_map_role role) =>
        new() { role_id = role.role_id, x = role.pos!.tx, y = role.pos.ty, z = role.pos.tz };

    private void Fly(Player player, m_map_fly2_tos flight)
    {
        if (player.Role is null || player.Fight is not null || ArrivalAt(flight.map_id) is null) return;
        if (!IsPlace(flight.x, flight.y, flight.z)) return;
        var place = new Vector3(flight.x, flight.y, flight.z);
        if (flight.map_id != player.Map)
        {
            GoTo(player, flight.map_id, 0, place);
            return;
        }
        player.Role.pos = ToPos(place);
        var answer = Flight(player.Map, player.Role);
        answer.fly_at_once = flight.fly_at_once;
        player.Send(answer);
        SendToOthers(player, answer);
        Arrived?.Invoke(player);
    }

    private static m_map_fly2_toc Flight(int map, p_map_role role) =>
        new() { map_id = map, role_id = role.role_id, x = role.pos!.tx, y = role.pos.ty, z = role.pos.tz };
}
