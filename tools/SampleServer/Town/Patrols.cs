using System.Numerics;
using Client;

namespace SampleServer;

/// <summary>
/// Walks the town's patrols. The client of a team's captain leads the patrols that it sees; the server moves all others.
/// Of several captains the first one leads: two would pull the patrol to and fro.
/// </summary>
internal sealed class Patrols(DesignTables tables, Maps maps)
{
    /// <summary>
    /// A client that leads reports several times a second while the patrol walks, and nothing while it rests. After a silence
    /// longer than that rest and this time, the server takes the patrol back.
    /// </summary>
    private const float LongestSilence = 2, Nearness = 0.5f;

    private readonly List<Patrol> patrols = [];

    public void AddRules(RuleBook book)
    {
        patrols.AddRange(
            from row in tables["SceneEntity"]
            let way = tables.Find("EntityPatrol", row.Int("PatrolId"))
            where way is not null
            select new Patrol(row.Key, row.Int("BornScene"), way));
        book.On<m_map_npc_move_tos>((player, step) =>
        {
            if (patrols.Find(patrol => patrol.Id == step.npc_id && patrol.Map == player.Map) is not { } patrol) return;
            if (!Maps.IsPlace(step.x, step.y, step.z)) return;
            if (patrol.Follow(player, new Vector3(step.x, step.y, step.z))) maps.SendToMap(patrol.Map, Report(patrol), player);
        });
    }

    public void Tick(float seconds)
    {
        foreach (var patrol in patrols)
            if (patrol.Walk(seconds)) maps.SendToMap(patrol.Map, Report(patrol));
    }

    private static m_map_npc_move_toc Report(Patrol patrol) =>
        new() { npc_id = patrol.Id, x = patrol.Place.X, y = patrol.Place.Y, z = patrol.Place.Z };

    private sealed class Patrol
    {
        private readonly Vector3[] points;
        private readonly float pause, speed;
        private float wait, silence = float.MaxValue;
        private Player? leader;
        private int next;

        public Patrol(int id, int map, DesignRow row)
        {
            (Id, Map) = (id, map);
            points = [.. row.Floats("Pos").Chunk(3).Select(static point => new Vector3(point))];
            (pause, speed) = (row.Floats("Interval")[0], row.Floats("MoveSpeed")[0]);
            Place = points[0];
        }

        public int Id { get; }

        public int Map { get; }

        public Vector3 Place { get; private set; }

        private bool IsLed => silence < pause + LongestSilence;

        /// <summary>False while another player's client leads the patrol.</summary>
        public bool Follow(Player player, Vector3 place)
        {
            if (IsLed && leader != player) return false;
            (leader, Place, silence) = (player, place, 0);
            // From here the server goes on to the next point when the client stops leading.
            var reached = Array.FindIndex(points, point => Vector3.Distance(point, place) < Nearness);
            if (reached >= 0) next = (reached + 1) % points.Length;
            return true;
        }

        /// <summary>Moves the patrol unless a client leads it; false when it did not move.</summary>
        public bool Walk(float seconds)
        {
            silence += seconds;
            if (IsLed || (wait -= seconds) > 0) return false;
            var way = points[next] - Place;
            var step = speed * seconds;
            if (way.Length() > step)
            {
                Place += Vector3.Normalize(way) * step;
                return true;
            }
            (Place, next, wait) = (points[next], (next + 1) % points.Length, pause);
            return true;
        }
    }
}
