using System.Numerics;

namespace Engine;

/// <summary>
/// The walkable ground of a scene: rectangles with gates between them. Searches only allocate the lists that callers pass.
/// </summary>
[Stored]
public sealed partial class NavMesh : Asset
{
    /// <summary>
    /// An agent that is farther from the mesh isn't on it. Behind things that keep the mesh away from walls, there is room for
    /// small bodies.
    /// </summary>
    private const float AgentReach = 2;

    [Stored] private NavField[] fields = [];
    [Stored] private NavGate[] gates = [];
    /// <summary>The index of the first gate of each field, and a last entry for the end.</summary>
    [Stored] private int[] firstGates = [0];
    /// <summary>A bit for each door that closes the field; empty in scenes without doors.</summary>
    [Stored] private int[] doors = [];

    private int[] regions = [];

    public NavMesh() { }

    public NavMesh(NavField[] fields, IReadOnlyList<List<NavGate>> gatesOfFields, int[]? doors = null)
    {
        this.fields = fields;
        this.doors = doors ?? [];
        gates = [.. gatesOfFields.SelectMany(static g => g)];
        firstGates = new int[fields.Length + 1];
        for (var i = 0; i < fields.Length; i++) firstGates[i + 1] = firstGates[i] + gatesOfFields[i].Count;
    }

    public ReadOnlySpan<NavField> Fields => fields;

    /// <summary>The mesh without the fields of closed doors.</summary>
    public NavMesh Without(int shut) =>
        Array.Exists(doors, door => (door & shut) != 0) ? Keep(field => (doors[field] & shut) == 0) : this;

    /// <summary>The fields that a path connects with a place, while all doors are open.</summary>
    public NavMesh ReachableFrom(Vector3 place)
    {
        if (!FindNearest(place, float.MaxValue, out _, out var from)) return this;
        FindRegions();
        return Keep(field => regions[field] == regions[from]);
    }

    private NavMesh Keep(Func<int, bool> isKept)
    {
        var kept = Enumerable.Range(0, fields.Length).Where(isKept).ToArray();
        var numbers = new int[fields.Length];
        Array.Fill(numbers, -1);
        for (var i = 0; i < kept.Length; i++) numbers[kept[i]] = i;
        var gatesLeft = new List<List<NavGate>>();
        foreach (var field in kept)
        {
            var own = new List<NavGate>();
            foreach (var gate in gates.AsSpan(firstGates[field]..firstGates[field + 1]))
                if (numbers[gate.To] >= 0) own.Add(gate with { To = numbers[gate.To] });
            gatesLeft.Add(own);
        }
        int[] doorsLeft = doors.Length > 0 ? [.. kept.Select(field => doors[field])] : [];
        return new NavMesh([.. kept.Select(field => fields[field])], gatesLeft, doorsLeft) { Name = Name };
    }

    /// <summary>The walkable point nearest to a position; false if there is none within the distance.</summary>
    public bool FindNearest(Vector3 point, float distance, out Vector3 nearest) =>
        FindNearest(point, distance, out nearest, out _);

    /// <summary>
    /// The corners of the shortest path, with its start and end. If there is no path, the list is empty, or with
    /// `asNearAsPossible` leads as near to the end as possible.
    /// </summary>
    public bool FindPath(Vector3 start, Vector3 end, List<Vector3> corners, bool asNearAsPossible = false)
    {
        corners.Clear();
        if (!FindNearest(start, float.MaxValue, out start, out var from)) return false;
        if (!FindNearest(end, float.MaxValue, out var goal, out var to)) return false;
        if (regions.Length != fields.Length) FindRegions();
        if (regions[from] != regions[to])
        {
            if (!asNearAsPossible) return false;
            FindNearest(end, float.MaxValue, out goal, out to, regions[from]);
        }
        return Search(from, to, start, goal, corners);
    }

    /// <summary>Follows a straight line on the ground; true if an edge stops it before the end.</summary>
    public bool Ray(Vector3 start, Vector3 end, out NavHit hit)
    {
        hit = default;
        if (!FindNearest(start, float.MaxValue, out var at, out var field)) return true;
        var way = new Vector2(end.X - at.X, end.Z - at.Z);
        var done = 0f;
        for (var guard = 0; guard <= fields.Length; guard++)
        {
            var (side, till) = Exit(fields[field], at, way);
            if (till >= 1) return false;
            done = Math.Max(done, till);
            var (x, z) = (at.X + way.X * done, at.Z + way.Y * done);
            var next = Neighbour(field, side, x, z, at, way, done);
            if (next < 0)
            {
                var point = new Vector3(x, fields[field].HeightAt(x, z), z);
                hit = new NavHit(point, FacingBack(side), Vector3.Distance(start, point));
                return true;
            }
            field = next;
        }
        return false;
    }

    /// <summary>The field at a point; a known field is tested first.</summary>
    internal int FieldAt(Vector3 point, int known)
    {
        if ((uint)known < (uint)fields.Length && fields[known].Contains(point.X, point.Z)) return known;
        return FindNearest(point, AgentReach, out _, out var field) ? field : -1;
    }

    /// <summary>
    /// The next field of a line that leaves a field at a point: behind the side that it crosses or, if it runs along a border,
    /// next to it. -1 at the edge of the ground.
    /// </summary>
    private int Neighbour(int field, NavSide side, float x, float z, Vector3 start, Vector2 way, float done)
    {
        var beside = -1;
        for (var g = firstGates[field]; g < firstGates[field + 1]; g++)
        {
            var gate = gates[g];
            var along = gate.Side is NavSide.Right or NavSide.Left ? z : x;
            if (along < gate.From - 1e-4f || along > gate.Till + 1e-4f) continue;
            if (gate.Side == side) return gate.To;
            if (fields[gate.To].Contains(x, z) && Exit(fields[gate.To], start, way).Till > done + 1e-5f) beside = gate.To;
        }
        return beside;
    }

    private static Vector3 FacingBack(NavSide side) => side switch
    {
        NavSide.Right => -Vector3.UnitX,
        NavSide.Left => Vector3.UnitX,
        NavSide.Front => -Vector3.UnitZ,
        _ => Vector3.UnitZ,
    };

    private static (NavSide Side, float Till) Exit(in NavField f, Vector3 at, Vector2 way)
    {
        var (side, till) = (NavSide.Right, float.MaxValue);
        if (way.X > 1e-7f) (side, till) = (NavSide.Right, (f.MaxX - at.X) / way.X);
        else if (way.X < -1e-7f) (side, till) = (NavSide.Left, (f.MinX - at.X) / way.X);
        if (way.Y > 1e-7f && (f.MaxZ - at.Z) / way.Y < till) (side, till) = (NavSide.Front, (f.MaxZ - at.Z) / way.Y);
        else if (way.Y < -1e-7f && (f.MinZ - at.Z) / way.Y < till) (side, till) = (NavSide.Back, (f.MinZ - at.Z) / way.Y);
        return (side, till);
    }

    private bool FindNearest(Vector3 point, float distance, out Vector3 nearest, out int field, int region = -1)
    {
        (nearest, field) = (point, -1);
        if (!float.IsFinite(point.LengthSquared())) return false;
        var best = distance < 1e18f ? distance * distance : float.MaxValue;
        for (var i = 0; i < fields.Length; i++)
        {
            ref readonly var f = ref fields[i];
            var dx = Math.Max(Math.Max(f.MinX - point.X, point.X - f.MaxX), 0);
            var dz = Math.Max(Math.Max(f.MinZ - point.Z, point.Z - f.MaxZ), 0);
            if (dx * dx + dz * dz > best || (region >= 0 && regions[i] != region)) continue;
            var candidate = f.Nearest(point);
            var away = Vector3.DistanceSquared(candidate, point);
            if (away > best || (away == best && field >= 0)) continue;
            (best, nearest, field) = (away, candidate, i);
        }
        return field >= 0;
    }

    /// <summary>Prepares searches: connected fields get the same number.</summary>
    private void FindRegions()
    {
        FindCorners();
        regions = new int[fields.Length];
        Array.Fill(regions, -1);
        var next = new Stack<int>();
        for (var first = 0; first < fields.Length; first++)
        {
            if (regions[first] >= 0) continue;
            regions[first] = first;
            next.Push(first);
            while (next.TryPop(out var at))
            {
                foreach (var gate in gates.AsSpan(firstGates[at]..firstGates[at + 1]))
                {
                    if (regions[gate.To] >= 0) continue;
                    regions[gate.To] = first;
                    next.Push(gate.To);
                }
            }
        }
    }
}
