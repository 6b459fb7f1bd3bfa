using System.Numerics;

namespace Engine;

/// <summary>
/// Where one can walk: rectangles with gates between them. One scene has one. All queries make no garbage but the lists that
/// callers bring.
/// </summary>
[Stored]
public sealed partial class NavMesh : Asset
{
    [Stored] private NavField[] fields = [];
    [Stored] private NavGate[] gates = [];
    /// <summary>The first gate of each field, and one more entry for the end.</summary>
    [Stored] private int[] firstGates = [0];

    private readonly PriorityQueue<int, float> open = new();
    private (int Search, float Cost, int Gate, int From, Vector2 Entry)[] visits = [];
    private int[] regions = [];
    private int search;
    private readonly List<(Vector3 Left, Vector3 Right)> portals = [];

    public NavMesh() { }

    public NavMesh(NavField[] fields, IReadOnlyList<List<NavGate>> gatesOfFields)
    {
        this.fields = fields;
        gates = [.. gatesOfFields.SelectMany(static g => g)];
        firstGates = new int[fields.Length + 1];
        for (var i = 0; i < fields.Length; i++) firstGates[i + 1] = firstGates[i] + gatesOfFields[i].Count;
    }

    public ReadOnlySpan<NavField> Fields => fields;

    /// <summary>The walkable point nearest to a place; false when none lies within the distance.</summary>
    public bool FindNearest(Vector3 point, float distance, out Vector3 nearest) =>
        FindNearest(point, distance, out nearest, out _);

    /// <summary>
    /// The corners of the shortest way, start and end included. Where no way leads to the end, the list is empty, or leads
    /// as near to it as one gets.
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
        end = goal;
        if (!Ray(from, start, end, out _))
        {
            corners.Add(start);
            corners.Add(end);
            return true;
        }
        if (!Search(from, to, new Vector2(start.X, start.Z), new Vector2(end.X, end.Z))) return false;
        CollectPortals(from, to, end);
        PullString(start, end, corners);
        TakeShortcuts(corners);
        return true;
    }

    /// <summary>Walks straight ahead; true when an edge of the walkable ground stops it before the end.</summary>
    public bool Ray(Vector3 start, Vector3 end, out NavHit hit)
    {
        hit = default;
        if (!FindNearest(start, float.MaxValue, out var at, out var field)) return true;
        if (!Ray(field, at, end, out hit)) return false;
        hit = hit with { Distance = Vector3.Distance(start, hit.Point) };
        return true;
    }

    private bool Ray(int field, Vector3 at, Vector3 end, out NavHit hit)
    {
        hit = default;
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
                hit = new NavHit(point, FacingBack(side), Vector3.Distance(at, point));
                return true;
            }
            field = next;
        }
        return false;
    }

    /// <summary>The field that holds a point, looked for first at a known one.</summary>
    internal int FieldAt(Vector3 point, int known)
    {
        if ((uint)known < (uint)fields.Length && fields[known].Contains(point.X, point.Z)) return known;
        return FindNearest(point, 1, out _, out var field) ? field : -1;
    }

    /// <summary>
    /// Where a line goes on that leaves a field at a point: behind the side that it hits, or, when it ran along the border,
    /// in a field beside it that reaches farther. -1 where the ground ends.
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

    /// <summary>Gets ready for searches: fields with a way between them get the same number.</summary>
    private void FindRegions()
    {
        // No way and no search is longer than this: later ones make no garbage.
        portals.EnsureCapacity(fields.Length + 1);
        open.EnsureCapacity(fields.Length * 2);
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

    private bool Search(int from, int to, Vector2 start, Vector2 end)
    {
        if (visits.Length != fields.Length) visits = new (int, float, int, int, Vector2)[fields.Length];
        search++;
        open.Clear();
        visits[from] = (search, 0, -1, -1, start);
        open.Enqueue(from, 0);
        while (open.TryDequeue(out var at, out _))
        {
            if (at == to) return true;
            var (_, cost, _, _, entry) = visits[at];
            for (var g = firstGates[at]; g < firstGates[at + 1]; g++)
            {
                var gate = gates[g];
                var through = PointOfGate(fields[at], gate, entry, end);
                var total = cost + Vector2.Distance(entry, through);
                ref var known = ref visits[gate.To];
                if (known.Search == search && known.Cost <= total) continue;
                known = (search, total, g, at, through);
                open.Enqueue(gate.To, total + Vector2.Distance(through, end));
            }
        }
        return false;
    }

    /// <summary>Where a gate is crossed on the straight way to the end, or as near to that as it opens.</summary>
    private static Vector2 PointOfGate(in NavField f, NavGate gate, Vector2 from, Vector2 end)
    {
        var sideways = gate.Side is NavSide.Right or NavSide.Left;
        var line = gate.Side switch { NavSide.Right => f.MaxX, NavSide.Left => f.MinX, NavSide.Front => f.MaxZ, _ => f.MinZ };
        var (start, goal) = sideways ? (from, end) : (new Vector2(from.Y, from.X), new Vector2(end.Y, end.X));
        var share = (line - start.X) / (goal.X - start.X);
        var along = share is >= 0 and <= 1 ? float.Lerp(start.Y, goal.Y, share) : start.Y;
        along = Math.Clamp(along, gate.From, gate.Till);
        return sideways ? new Vector2(line, along) : new Vector2(along, line);
    }

    private void CollectPortals(int from, int to, Vector3 end)
    {
        portals.Clear();
        portals.Add((end, end));
        for (var at = to; at != from; at = visits[at].From)
        {
            var f = fields[visits[at].From];
            var gate = gates[visits[at].Gate];
            var (a, b) = gate.Side switch
            {
                NavSide.Right => (new Vector2(f.MaxX, gate.Till), new Vector2(f.MaxX, gate.From)),
                NavSide.Left => (new Vector2(f.MinX, gate.From), new Vector2(f.MinX, gate.Till)),
                NavSide.Front => (new Vector2(gate.From, f.MaxZ), new Vector2(gate.Till, f.MaxZ)),
                _ => (new Vector2(gate.Till, f.MinZ), new Vector2(gate.From, f.MinZ)),
            };
            portals.Add((new Vector3(a.X, f.HeightAt(a.X, a.Y), a.Y), new Vector3(b.X, f.HeightAt(b.X, b.Y), b.Y)));
        }
        portals.Reverse();
    }

    /// <summary>Pulls the way tight: a corner stands only where the string bends round the end of a gate.</summary>
    private void PullString(Vector3 start, Vector3 end, List<Vector3> corners)
    {
        corners.Add(start);
        var (apex, left, right) = (start, portals[0].Left, portals[0].Right);
        var (leftAt, rightAt) = (0, 0);
        // The first gate is not held against itself: a start on its line would turn towards its end.
        for (var i = 1; i < portals.Count; i++)
        {
            var (nextLeft, nextRight) = portals[i];
            if (Side(apex, right, nextRight) >= 0)
            {
                if (Same(apex, right) || Side(apex, left, nextRight) < 0)
                {
                    (right, rightAt) = (nextRight, i);
                }
                else
                {
                    corners.Add(left);
                    apex = left;
                    i = leftAt;
                    (left, right, rightAt) = (apex, apex, i);
                    continue;
                }
            }
            if (Side(apex, left, nextLeft) <= 0)
            {
                if (Same(apex, left) || Side(apex, right, nextLeft) > 0)
                {
                    (left, leftAt) = (nextLeft, i);
                }
                else
                {
                    corners.Add(right);
                    apex = right;
                    i = rightAt;
                    (left, right, leftAt) = (apex, apex, i);
                }
            }
        }
        if (!Same(corners[^1], end) || corners.Count == 1) corners.Add(end);
    }

    /// <summary>The fields that a way leads through are seldom the best: corners go where the ground between others is free.</summary>
    private void TakeShortcuts(List<Vector3> corners)
    {
        for (var i = 0; i + 2 < corners.Count; i++)
        {
            FindNearest(corners[i], float.MaxValue, out _, out var field);
            for (var j = corners.Count - 1; j > i + 1; j--)
            {
                if (Ray(field, corners[i], corners[j], out _)) continue;
                corners.RemoveRange(i + 1, j - i - 1);
                break;
            }
        }
    }

    /// <summary>Above zero when c lies left of the line from a to b, seen from above with z ahead and x on the right.</summary>
    private static float Side(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Z - a.Z) - (b.Z - a.Z) * (c.X - a.X);

    private static bool Same(Vector3 a, Vector3 b) => (a.X - b.X) * (a.X - b.X) + (a.Z - b.Z) * (a.Z - b.Z) < 1e-8f;
}
