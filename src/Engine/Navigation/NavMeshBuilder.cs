using System.Numerics;

namespace Engine;

/// <summary>
/// Builds a navigation mesh from the world's colliders. Ground is where a ray from above hits, with no wall nearer than the
/// agent's radius. Similar cells are combined into large rectangles, which end where a door would close the way.
/// </summary>
public sealed class NavMeshBuilder
{
    private const float TallestAgent = 2;
    private const float AgentRadius = 0.4f;

    /// <summary>The side length of a cell.</summary>
    private const float Cell = 0.25f;

    /// <summary>A higher step between two cells is an edge.</summary>
    private const float StepHeight = 0.35f;

    private readonly Bounds area;
    private readonly int width, depth;
    private readonly float[] heights;
    /// <summary>A bit for each door that would close the cell.</summary>
    private readonly int[] doors;

    private NavMeshBuilder(Bounds area)
    {
        this.area = area;
        width = Math.Max((int)MathF.Ceiling(area.Size.X / Cell), 1);
        depth = Math.Max((int)MathF.Ceiling(area.Size.Z / Cell), 1);
        heights = new float[width * depth];
        doors = new int[width * depth];
    }

    /// <summary>Builds the mesh. Doors are hidden during this, so they are open.</summary>
    public static NavMesh Build(Bounds area, uint groundMask, uint wallMask, IEnumerable<NavDoor>? doors = null)
    {
        var builder = new NavMeshBuilder(area);
        builder.Sample(groundMask, wallMask);
        foreach (var door in doors ?? []) builder.TryDoor(door, wallMask);
        return builder.Merge();
    }

    private void Sample(uint groundMask, uint wallMask)
    {
        for (var z = 0; z < depth; z++)
        {
            for (var x = 0; x < width; x++)
            {
                var at = MiddleOf(x, z, area.Max.Y);
                heights[z * width + x] = Collisions.Ray(new Ray(at, -Vector3.UnitY), area.Size.Y, groundMask, out var hit)
                    && hit.Normal.Y > 0.6f && IsFree(hit.Point, wallMask) ? hit.Point.Y : float.NaN;
            }
        }
    }

    /// <summary>Closes a door temporarily and marks the cells that it blocks.</summary>
    private void TryDoor(NavDoor door, uint wallMask)
    {
        door.Object.Active = true;
        Collisions.RefreshMoved();
        for (var i = 0; i < heights.Length; i++)
        {
            if (float.IsNaN(heights[i])) continue;
            if (!IsFree(MiddleOf(i % width, i / width, heights[i]), wallMask)) doors[i] |= door.Bit;
        }
        door.Object.Active = false;
    }

    private Vector3 MiddleOf(int x, int z, float height) =>
        new(area.Min.X + (x + 0.5f) * Cell, height, area.Min.Z + (z + 0.5f) * Cell);

    private static bool IsFree(Vector3 ground, uint wallMask)
    {
        var capsule = Solid.Capsule(AgentRadius, TallestAgent * 0.5f - AgentRadius);
        var centre = ground + new Vector3(0, TallestAgent * 0.5f + 0.3f, 0);
        var bounds = capsule.BoundsAt(centre, Quaternion.Identity);
        foreach (var part in Collisions.Find(bounds, wallMask, solids: true, triggers: false))
            if (part.Overlaps(capsule, centre, Quaternion.Identity)) return false;
        return true;
    }

    private NavMesh Merge()
    {
        var owner = new int[heights.Length];
        Array.Fill(owner, -1);
        var fields = new List<NavField>();
        var corners = new List<(int X, int Z, int EndX, int EndZ)>();
        for (var z = 0; z < depth; z++)
        {
            for (var x = 0; x < width; x++)
            {
                if (owner[z * width + x] >= 0 || float.IsNaN(heights[z * width + x])) continue;
                var (endX, endZ) = Grow(owner, x, z);
                for (var fillZ = z; fillZ < endZ; fillZ++)
                    for (var fillX = x; fillX < endX; fillX++) owner[fillZ * width + fillX] = fields.Count;
                corners.Add((x, z, endX, endZ));
                fields.Add(new NavField(
                    area.Min.X + x * Cell, area.Min.Z + z * Cell, area.Min.X + endX * Cell, area.Min.Z + endZ * Cell,
                    CornerHeight(x, z, -1, -1), CornerHeight(endX - 1, z, 1, -1),
                    CornerHeight(x, endZ - 1, -1, 1), CornerHeight(endX - 1, endZ - 1, 1, 1)));
            }
        }
        var gates = new List<List<NavGate>>();
        for (var i = 0; i < fields.Count; i++) gates.Add(FindGates(owner, fields[i], corners[i]));
        return new NavMesh([.. fields], gates, [.. corners.Select(c => doors[c.Z * width + c.X])]);
    }

    /// <summary>The ground's height at a corner of a cell: on a slope, it differs from that in the cell's middle.</summary>
    private float CornerHeight(int x, int z, int right, int front) =>
        heights[z * width + x] + (right * RiseAlong(x, z, 1, 0) + front * RiseAlong(x, z, 0, 1)) / 2;

    /// <summary>
    /// The slope from one cell to the next along an axis; 0 if the ground rises on one side only, as at a step.
    /// </summary>
    private float RiseAlong(int x, int z, int right, int front)
    {
        if (x < right || z < front || x + right >= width || z + front >= depth) return 0;
        var (here, toNext) = (z * width + x, front * width + right);
        var (before, after) = (heights[here] - heights[here - toNext], heights[here + toNext] - heights[here]);
        var rise = MathF.MinMagnitude(before, after);
        return before * after > 0 && MathF.Abs(rise) <= StepHeight ? rise : 0;
    }

    /// <summary>The largest nearly flat rectangle that starts at a cell: extended to the right first, then row by row.</summary>
    private (int EndX, int EndZ) Grow(int[] owner, int x, int z)
    {
        var endX = x + 1;
        while (endX < width && Fits(endX, z, endX - 1, z)) endX++;
        var endZ = z + 1;
        while (endZ < depth)
        {
            for (var at = x; at < endX; at++)
                if (!Fits(at, endZ, at, endZ - 1) || !Fits(at, endZ, x, endZ)) return (endX, endZ);
            endZ++;
        }
        return (endX, endZ);

        bool Fits(int atX, int atZ, int fromX, int fromZ)
        {
            var (here, there) = (heights[atZ * width + atX], heights[fromZ * width + fromX]);
            // The rectangle must be flat, since only the heights of its corners are stored.
            return owner[atZ * width + atX] < 0 && doors[atZ * width + atX] == doors[z * width + x]
                && Math.Abs(here - there) <= 0.05f
                && Math.Abs(here - heights[z * width + x]) <= 0.1f;
        }
    }

    private List<NavGate> FindGates(int[] owner, NavField field, (int X, int Z, int EndX, int EndZ) c)
    {
        var gates = new List<NavGate>();
        Along(NavSide.Right, c.Z, c.EndZ, i => (c.EndX, i), i => (c.EndX - 1, i), field.MinZ);
        Along(NavSide.Left, c.Z, c.EndZ, i => (c.X - 1, i), i => (c.X, i), field.MinZ);
        Along(NavSide.Front, c.X, c.EndX, i => (i, c.EndZ), i => (i, c.EndZ - 1), field.MinX);
        Along(NavSide.Back, c.X, c.EndX, i => (i, c.Z - 1), i => (i, c.Z), field.MinX);
        return gates;

        void Along(
            NavSide side, int from, int till, Func<int, (int X, int Z)> outside, Func<int, (int X, int Z)> inside, float origin)
        {
            for (var i = from; i < till; i++)
            {
                var to = OwnerAt(outside(i), inside(i));
                if (to < 0) continue;
                var start = i;
                while (i + 1 < till && OwnerAt(outside(i + 1), inside(i + 1)) == to) i++;
                gates.Add(new NavGate(to, side, origin + (start - from) * Cell, origin + (i + 1 - from) * Cell));
            }
        }

        int OwnerAt((int X, int Z) there, (int X, int Z) here)
        {
            if (there.X < 0 || there.Z < 0 || there.X >= width || there.Z >= depth) return -1;
            var step = heights[there.Z * width + there.X] - heights[here.Z * width + here.X];
            return Math.Abs(step) <= StepHeight ? owner[there.Z * width + there.X] : -1;
        }
    }
}
