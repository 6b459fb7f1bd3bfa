using System.Numerics;

namespace Engine;

public sealed partial class NavMesh
{
    private const float Slack = 1e-4f;

    private readonly PriorityQueue<View, float> open = new();
    private readonly List<Turn> turns = [];
    private readonly HashSet<(int Turn, int Field)> stands = [];

    /// <summary>The corner at the left and at the right end of each gate; -1 where a path can't bend.</summary>
    private int[] cornersOfGates = [];

    /// <summary>The length of the shortest path to each corner, and the number of the search that found it.</summary>
    private (int Search, float Length)[] reached = [];
    private int search;

    /// <summary>
    /// A point at which a path bends to the left (1) or to the right (-1), with the previous turn and the path's length up to
    /// here.
    /// </summary>
    private readonly record struct Turn(Vector3 At, int Corner, int Bend, int Before, float Length)
    {
        public Vector2 Flat => new(At.X, At.Z);
    }

    /// <summary>
    /// The area that is visible from a turn through a part of a gate, in the field behind it. Paths only bend at the ends of
    /// gates, not where another gate limits the view.
    /// </summary>
    private readonly record struct View(
        int Turn, int Field, int Before, Vector2 Left, Vector2 Right, int LeftCorner, int RightCorner);

    /// <summary>
    /// Searches from the start through gates and around their ends, always continuing where the path may become the shortest.
    /// </summary>
    private bool Search(int from, int to, Vector3 start, Vector3 end, List<Vector3> corners)
    {
        open.Clear();
        turns.Clear();
        stands.Clear();
        search++;
        turns.Add(new Turn(start, -1, 0, -1, 0));
        var goal = new Vector2(end.X, end.Z);
        open.Enqueue(new View(0, from, -1, turns[0].Flat, turns[0].Flat, -1, -1), 0);
        while (open.TryDequeue(out var view, out _))
        {
            var turn = turns[view.Turn];
            if (view.Field < 0)
            {
                CollectCorners(view.Turn, end, corners);
                return true;
            }
            // A shorter path to this turn was found meanwhile.
            if (turn.Corner >= 0 && reached[turn.Corner].Length < turn.Length) continue;
            // A turn is at the edge of several fields; searching each only once prevents an endless loop.
            if (StandsIn(view, turn.Flat) && !stands.Add((view.Turn, view.Field))) continue;
            if (view.Field == to) LookAt(goal, view, turn.Flat);
            for (var g = firstGates[view.Field]; g < firstGates[view.Field + 1]; g++)
                if (gates[g].To != view.Before) AddVisiblePart(g, view, turn.Flat, goal);
        }
        return false;
    }

    private void LookAt(Vector2 goal, View view, Vector2 eye)
    {
        if (!StandsIn(view, eye))
        {
            var isLeft = Side(eye, view.Left, goal) > Slack * Vector2.Distance(eye, view.Left);
            var isRight = Side(eye, view.Right, goal) < -Slack * Vector2.Distance(eye, view.Right);
            if (isLeft) Bend(view, view.LeftCorner, view.Left, 1, goal);
            if (isRight) Bend(view, view.RightCorner, view.Right, -1, goal);
            if (isLeft || isRight) return;
        }
        var arrival = new View(view.Turn, -1, -1, goal, goal, -1, -1);
        open.Enqueue(arrival, turns[view.Turn].Length + Vector2.Distance(eye, goal));
    }

    /// <summary>Adds the part of a gate that is visible from the turn; behind its ends, the path bends.</summary>
    private void AddVisiblePart(int index, View view, Vector2 eye, Vector2 goal)
    {
        var gate = gates[index];
        var (left, right) = EndsOf(fields[view.Field], gate);
        var (from, till) = (0f, 1f);
        if (!StandsIn(view, eye))
        {
            from = HiddenShare(Side(eye, view.Left, left), Side(eye, view.Left, right), Slack * Vector2.Distance(eye, view.Left));
            till = 1 - HiddenShare(
                -Side(eye, view.Right, right), -Side(eye, view.Right, left), Slack * Vector2.Distance(eye, view.Right));
            if (from > 0) Bend(view, view.LeftCorner, view.Left, 1, goal);
            if (till < 1) Bend(view, view.RightCorner, view.Right, -1, goal);
            if (from >= till) return;
        }
        var (a, b) = (left + (right - left) * from, left + (right - left) * till);
        if (!MustBend(turns[view.Turn], a) && !MustBend(turns[view.Turn], b)) return;
        var leftCorner = from <= 0 ? cornersOfGates[2 * index] : -1;
        var rightCorner = till >= 1 ? cornersOfGates[2 * index + 1] : -1;
        open.Enqueue(new View(view.Turn, gate.To, view.Field, a, b, leftCorner, rightCorner),
            turns[view.Turn].Length + LeastLength(eye, a, b, gate.Side, goal));
    }

    /// <summary>Whether the path has to bend at the turn. If it bends back right after it, the turn isn't needed.</summary>
    private bool MustBend(Turn turn, Vector2 next)
    {
        if (turn.Before < 0) return true;
        var before = turns[turn.Before].Flat;
        return Side(before, turn.Flat, next) * turn.Bend > -Slack * Vector2.Distance(before, turn.Flat);
    }

    /// <summary>Continues the search from the end of a gate, unless a shorter path leads there.</summary>
    private void Bend(View view, int corner, Vector2 at, int bend, Vector2 goal)
    {
        if (corner < 0) return;
        var before = turns[view.Turn];
        var length = before.Length + Vector2.Distance(before.Flat, at);
        if (reached[corner].Search == search && reached[corner].Length <= length) return;
        reached[corner] = (search, length);
        var height = fields[view.Field].HeightAt(at.X, at.Y);
        turns.Add(new Turn(new Vector3(at.X, height, at.Y), corner, bend, view.Turn, length));
        open.Enqueue(new View(turns.Count - 1, view.Field, -1, at, at, -1, -1), length + Vector2.Distance(at, goal));
    }

    private void CollectCorners(int turn, Vector3 end, List<Vector3> corners)
    {
        corners.Add(end);
        for (; turn >= 0; turn = turns[turn].Before)
        {
            var (at, before) = (turns[turn].Flat, turns[turn].Before);
            var after = new Vector2(corners[^1].X, corners[^1].Z);
            // A straight path may touch the ends of gates, which aren't corners of it.
            if (before < 0 || !IsBetween(at, turns[before].Flat, after)) corners.Add(turns[turn].At);
        }
        corners.Reverse();
    }

    /// <summary>Whether the turn is within the gate, from where the whole field is visible.</summary>
    private static bool StandsIn(View view, Vector2 eye) => view.Before < 0 || IsBetween(eye, view.Left, view.Right);

    private static bool IsBetween(Vector2 point, Vector2 a, Vector2 b)
    {
        var share = a == b ? 0 : Math.Clamp(Vector2.Dot(point - a, b - a) / Vector2.DistanceSquared(a, b), 0, 1);
        return Vector2.DistanceSquared(point, a + (b - a) * share) <= Slack * Slack;
    }

    /// <summary>
    /// The fraction of a gate that is hidden by a line of sight, given the distances of both ends from the line. An end on the
    /// line is visible, however the distance was rounded: the path may have to bend there.
    /// </summary>
    private static float HiddenShare(float near, float far, float slack) => far > 0 ? 1 : near <= slack ? 0 : near / (near - far);

    /// <summary>A lower limit for the length of a path from a turn through a part of a gate to the goal.</summary>
    private static float LeastLength(Vector2 eye, Vector2 left, Vector2 right, NavSide side, Vector2 goal)
    {
        // A goal on this side of the gate is replaced by its mirror image, which is equally far away.
        goal = side switch
        {
            NavSide.Right => goal with { X = left.X + Math.Abs(goal.X - left.X) },
            NavSide.Left => goal with { X = left.X - Math.Abs(goal.X - left.X) },
            NavSide.Front => goal with { Y = left.Y + Math.Abs(goal.Y - left.Y) },
            _ => goal with { Y = left.Y - Math.Abs(goal.Y - left.Y) },
        };
        if (Side(eye, left, goal) > 0) return Vector2.Distance(eye, left) + Vector2.Distance(left, goal);
        if (Side(eye, right, goal) < 0) return Vector2.Distance(eye, right) + Vector2.Distance(right, goal);
        return Vector2.Distance(eye, goal);
    }

    private static (Vector2 Left, Vector2 Right) EndsOf(in NavField f, NavGate gate) => gate.Side switch
    {
        NavSide.Right => (new Vector2(f.MaxX, gate.Till), new Vector2(f.MaxX, gate.From)),
        NavSide.Left => (new Vector2(f.MinX, gate.From), new Vector2(f.MinX, gate.Till)),
        NavSide.Front => (new Vector2(gate.From, f.MaxZ), new Vector2(gate.Till, f.MaxZ)),
        _ => (new Vector2(gate.Till, f.MinZ), new Vector2(gate.From, f.MinZ)),
    };

    /// <summary>Positive if c is to the left of the line from a to b, seen from above with z ahead and x to the right.</summary>
    private static float Side(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    /// <summary>
    /// Numbers the ends of gates at which a path can bend: those with walkable ground on some sides, but not on all.
    /// </summary>
    private void FindCorners()
    {
        cornersOfGates = new int[gates.Length * 2];
        var numbers = new Dictionary<(Vector2, int), int>();
        var around = new List<int>();
        for (var field = 0; field < fields.Length; field++)
        {
            for (var g = firstGates[field]; g < firstGates[field + 1]; g++)
            {
                var (left, right) = EndsOf(fields[field], gates[g]);
                (cornersOfGates[2 * g], cornersOfGates[2 * g + 1]) = (NumberOf(left, field), NumberOf(right, field));
            }
        }
        reached = new (int, float)[numbers.Count];

        int NumberOf(Vector2 at, int field)
        {
            if (!IsCorner(at, field, around)) return -1;
            // Areas that only touch at a point each have their own corner there.
            var key = (at, around.Min());
            if (!numbers.TryGetValue(key, out var number)) numbers[key] = number = numbers.Count;
            return number;
        }
    }

    private bool IsCorner(Vector2 at, int first, List<int> around)
    {
        const float near = 0.01f;
        around.Clear();
        around.Add(first);
        var (quarters, borders) = (0, 0);
        for (var i = 0; i < around.Count; i++)
        {
            var f = fields[around[i]];
            var mine = 0;
            for (var quarter = 0; quarter < 4; quarter++)
                if (f.Contains(at.X + (quarter % 2 == 0 ? near : -near), at.Y + (quarter < 2 ? near : -near))) mine++;
            quarters += mine;
            // Borders between quarters of the same field are open; those between fields are counted from both sides.
            borders += 2 * (mine - 1);
            for (var g = firstGates[around[i]]; g < firstGates[around[i] + 1]; g++)
            {
                var (left, right) = EndsOf(f, gates[g]);
                if (!IsBetween(at, left, right)) continue;
                borders += Vector2.Distance(at, left) > near && Vector2.Distance(at, right) > near ? 2 : 1;
                if (!around.Contains(gates[g].To)) around.Add(gates[g].To);
            }
        }
        return quarters > 2 && borders < 8;
    }
}
