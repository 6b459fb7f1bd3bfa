using System.Numerics;
using Client;

namespace SampleServer;

/// <summary>A person on a map that no client plays. The clients show it like a player.</summary>
internal sealed class Townsperson(int map, p_map_role role, Vector2[] way, int pause)
{
    private int next;

    public int Map { get; set; } = map;

    public p_map_role Role => role;

    /// <summary>The mount outside a team, whose captain decides otherwise; 0 walks.</summary>
    public int OwnMount { get; } = role.horse_id;

    /// <summary>Seconds for which the person is there, and then away; null for a person who always stays.</summary>
    public (int There, int Away)? Visits { get; init; }

    public bool IsThere(int second) => Visits is not { } visits || second % (visits.There + visits.Away) < visits.There;

    /// <summary>The next place of the way, when it is time to go there.</summary>
    public Vector2? NextPlace(int second)
    {
        // In a team the clients move the person behind the captain.
        if (second % pause != 0 || role.team_id != 0) return null;
        next = (next + 1) % way.Length;
        (role.pos!.tx, role.pos.tz) = (way[next].X, way[next].Y);
        return way[next];
    }
}
