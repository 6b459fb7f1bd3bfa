using System.Numerics;

namespace Engine;

/// <summary>A point of a ribbon that faces the camera.</summary>
internal struct RibbonPoint
{
    public Vector3 Position;
    public float Width;
    public uint Color;
    /// <summary>The texture's position at this point, 0 to 1 from the ribbon's start.</summary>
    public float Along;
}

/// <summary>Creates quads along points, for lines and trails.</summary>
internal static class Ribbon
{
    private static RibbonPoint[] points = new RibbonPoint[64];

    /// <summary>Reserves points, which the caller fills before <see cref="Add"/>.</summary>
    public static Span<RibbonPoint> Take(int count)
    {
        if (points.Length < count) Array.Resize(ref points, Math.Max(points.Length * 2, count));
        return points.AsSpan(0, count);
    }

    public static void Add(DrawList list, SceneRenderer owner, Material material, ReadOnlySpan<RibbonPoint> along)
    {
        if (along.Length < 2) return;
        var quads = FrameGeometry.TakeQuads(along.Length - 1, out var first);
        var before = SideAt(list, along, 0);
        for (var i = 1; i < along.Length; i++)
        {
            ref readonly var from = ref along[i - 1];
            ref readonly var to = ref along[i];
            var side = SideAt(list, along, i);
            var corners = quads.Slice((i - 1) * 4, 4);
            corners[0] = new QuadVertex(from.Position - before, new Vector2(from.Along, 0), from.Color);
            corners[1] = new QuadVertex(from.Position + before, new Vector2(from.Along, 1), from.Color);
            corners[2] = new QuadVertex(to.Position + side, new Vector2(to.Along, 1), to.Color);
            corners[3] = new QuadVertex(to.Position - side, new Vector2(to.Along, 0), to.Color);
            before = side;
        }
        list.Add(owner, material, 0, first, along.Length - 1);
    }

    public static void Draw(ShaderProgram program, in DrawItem item)
    {
        program.SetWorld(Matrix4x4.Identity);
        FrameGeometry.DrawQuads(item.First, item.Count);
    }

    /// <summary>
    /// Half the ribbon's width, at right angles to its course and the direction of view. A closed ribbon has no seam.
    /// </summary>
    private static Vector3 SideAt(DrawList list, ReadOnlySpan<RibbonPoint> along, int i)
    {
        var last = along.Length - 1;
        var isJoined = (i == 0 || i == last) && last > 2 && along[0].Position == along[last].Position;
        var course = isJoined ? along[1].Position - along[last - 1].Position
            : along[Math.Min(i + 1, last)].Position - along[Math.Max(i - 1, 0)].Position;
        return Vector3.Cross(course, list.SightTo(along[i].Position)).Normalized() * (along[i].Width * 0.5f);
    }
}
