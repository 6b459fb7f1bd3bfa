using System.Numerics;
using Client;

namespace SampleServer;

/// <summary>A person on a map that no client plays. The clients show it like a player.</summary>
internal sealed class Townsperson(int map, p_map_role role, Vector2[] way, int pause)
{
    /// <summary>The least distance at which a person walks past a player.</summary>
    private const float Nearness = 1.2f;

    private int next, step = 1;

    /// <summary>The map of the person's way. A captain may take the person to another one.</summary>
    public int Home { get; } = map;

    public int Map { get; set; } = map;

    /// <summary>Which of several equal maps a captain took the person to; null for all of them.</summary>
    public long? MapParameter { get; set; }

    public p_map_role Role => role;

    /// <summary>The mount outside a team, whose captain decides otherwise; 0 walks.</summary>
    public int OwnMount { get; } = role.horse_id;

    /// <summary>Seconds for which the person is there, and then away; null for a person who always stays.</summary>
    public (int There, int Away)? Visits { get; init; }

    public bool IsThere { get; private set; } = true;

    /// <summary>
    /// Lets the person come or go, when it is time for that; both happen at the way's first place. In a team the person stays.
    /// </summary>
    public void Visit(int second)
    {
        var isAtStart = next == 0 && second % pause == 0;
        IsThere = Visits is not { } visits || role.team_id != 0 || second % (visits.There + visits.Away) < visits.There
            || (IsThere && !isAtStart);
    }

    /// <summary>Whether both are on the same copy of the same map.</summary>
    public bool SharesMapWith(Player player) => Map == player.Map && (MapParameter ?? player.MapParameter) == player.MapParameter;

    public void GoHome()
    {
        (Map, MapParameter) = (Home, null);
        role.pos = new p_pos { tx = way[next].X, tz = way[next].Y };
    }

    /// <summary>
    /// The next place of the way, when it is time to go there. Where a player stands in the way, the person turns back.
    /// </summary>
    public Vector2? NextPlace(int second, IEnumerable<Vector2> players)
    {
        // In a team the clients move the person behind the captain.
        if (second % pause != 0 || role.team_id != 0) return null;
        var (from, goal) = (way[next], (next + step + way.Length) % way.Length);
        if (players.Any(player => IsOnWay(player, from, way[goal])))
        {
            step = -step;
            return null;
        }
        next = goal;
        (role.pos!.tx, role.pos.tz) = (way[next].X, way[next].Y);
        return way[next];
    }

    /// <summary>Whether the place lies so near to the way that a person would walk into it. Leaving it is fine.</summary>
    private static bool IsOnWay(Vector2 place, Vector2 from, Vector2 to)
    {
        var share = Vector2.Dot(place - from, to - from) / Vector2.DistanceSquared(from, to);
        return share > 0 && Vector2.Distance(place, Vector2.Lerp(from, to, Math.Min(share, 1))) < Nearness;
    }
}
