using System.Numerics;
using Client;

namespace SampleServer;

/// <summary>The maps that players share: who stands where, and the townsfolk who stroll about so that nobody is alone.</summary>
internal sealed class Town
{
    /// <summary>The map on which everybody begins.</summary>
    private const int HomeMap = 1001;

    private const int NorthMap = 1002;

    /// <summary>Hundredths of a unit in a second.</summary>
    private const int WalkingSpeed = 350;

    private const float StrollRadius = 2;

    /// <summary>Where newcomers stand on each map, as the client's scene table has it.</summary>
    private static readonly Dictionary<int, Vector3> Arrivals = new() { [HomeMap] = new(0, 0, 2), [NorthMap] = new(0, 0, 26) };

    private readonly List<Player> players = [];
    private readonly (int Map, p_map_role Role)[] townsfolk =
    [
        (HomeMap, Stroller(1, "卖伞的阿婆", 4, 3, Wardrobe.Granny)),
        (HomeMap, Stroller(2, "钓鱼郎", -4, -3, Wardrobe.Fisher)),
        (NorthMap, Stroller(3, "守夜人", 3, 28, Wardrobe.Fisher)),
    ];

    private int ticks;

    public void AddRules(RuleBook book)
    {
        book.On<m_map_move_tos>(Move);
        book.On<m_map_change_map_tos>((player, wish) =>
        {
            if (player.Role is null) return;
            var isKnown = Arrivals.ContainsKey(wish.change_id);
            player.Send(new m_map_change_map_toc { succ = isKnown });
            if (isKnown) GoTo(player, wish.change_id, wish.param);
        });
    }

    public void Enter(Player player, Character character)
    {
        // One role, one player: the newcomer takes the place of whoever played it.
        if (players.Find(other => other.Role!.role_id == character.Id) is { } old)
        {
            Leave(old);
            if (old != player) old.Session.End();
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
            move_speed_peace = WalkingSpeed,
        };
        GoTo(player, HomeMap, 0);
    }

    public void Leave(Player player)
    {
        if (players.Remove(player) && player.Fight is null) Vanish(player);
    }

    /// <summary>The others see the player no more; he keeps his place.</summary>
    public void Vanish(Player player)
    {
        foreach (var other in Others(player)) other.Send(new m_map_role_quit_toc { role_id = player.Role!.role_id });
    }

    /// <summary>Back from a fight: the player stands where he left the map.</summary>
    public void Return(Player player)
    {
        if (player.Role is { pos: { } place }) GoTo(player, player.Map, 0, new Vector3(place.tx, place.ty, place.tz));
    }

    public void Tick()
    {
        ticks++;
        for (var i = 0; i < townsfolk.Length; i++)
        {
            var (map, person) = townsfolk[i];
            if (ticks % (3 + i) != 0) continue;
            var (sin, cos) = MathF.SinCos(ticks + i);
            var goal = new Vector2(person.pos!.tx, person.pos.tz) + new Vector2(cos, sin) * StrollRadius;
            var move = new m_map_move_toc { role_id = person.role_id, x = goal.X, z = goal.Y };
            foreach (var player in On(map)) player.Send(move);
        }
    }

    private void GoTo(Player player, int map, long parameter) => GoTo(player, map, parameter, Arrivals[map]);

    private void GoTo(Player player, int map, long parameter, Vector3 place)
    {
        Leave(player);
        player.Map = map;
        player.Role!.pos = new p_pos { tx = place.X, ty = place.Y, tz = place.Z };
        players.Add(player);
        player.Send(new m_map_enter_toc
        {
            map_id = map,
            map_param = parameter,
            map_role = player.Role,
            other_roles =
            [
                .. Others(player).Select(other => other.Role!),
                .. townsfolk.Where(person => person.Map == map).Select(person => person.Role),
            ],
        });
        // The others learn of a newcomer by the same message, without a role of their own.
        foreach (var other in Others(player))
            other.Send(new m_map_enter_toc { return_self = false, map_id = map, other_roles = [player.Role!] });
    }

    private void Move(Player player, m_map_move_tos step)
    {
        if (player.Role?.pos is not { } place || step.map_id != player.Map) return;
        (place.tx, place.ty, place.tz) = (step.x, step.y, step.z);
        var move = new m_map_move_toc { role_id = player.Role.role_id, x = step.x, y = step.y, z = step.z };
        foreach (var other in Others(player)) other.Send(move);
    }

    private IEnumerable<Player> Others(Player player) => On(player.Map).Where(other => other != player);

    private IEnumerable<Player> On(int map) => players.Where(player => player.Map == map && player.Fight is null);

    private static p_map_role Stroller(int id, string name, float x, float z, p_fashion_style clothes) => new()
    {
        role_id = id,
        role_name = name,
        pos = new p_pos { tx = x, tz = z },
        fashion = clothes,
        move_speed_peace = WalkingSpeed,
    };
}
