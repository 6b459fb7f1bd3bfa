/*
 * Fills one growing pair of vertex and index arrays with the elements of a picture, each as a
 * CanvasRange that tells which part is its own. Add builds an element from its mesh, while Copy
 * takes over a range that was already written to other arrays. Both append at VertexCount and
 * IndexCount, so the order of calls is the order in the arrays. An element that is wholly inside
 * its clip area is written as it is; otherwise upright quads are shortened in place and other
 * shapes go through AddPolygon.
 */
using System.Numerics;

namespace Engine;

/// <summary>
/// Writes elements to a canvas's picture: moves them into the world, tints them and cuts them off at their rectangle mask.
/// </summary>
internal sealed class CanvasWriter
{
    private const uint White = 0xFFFFFFFF;

    /// <summary>
    /// Reserve can replace both arrays, so a reference or span taken earlier may point to an old
    /// one. Only the parts below VertexCount and IndexCount are in use.
    /// </summary>
    public CanvasVertex[] Vertices = [];
    public int[] Indices = [];

    /// <summary>The nearest and the farthest depth of visible elements.</summary>
    public Vector2 Depths { get; set; }

    /// <summary>Whether any element was ever left out because of its depth.</summary>
    public bool LeftOut { get; private set; }

    public int VertexCount { get; private set; }

    public int IndexCount { get; private set; }

    /// <summary>
    /// Keeps the arrays for the next use, and LeftOut and Depths, too.
    /// </summary>
    public void Clear() => VertexCount = IndexCount = 0;

    public CanvasRange Copy(CanvasVertex[] vertices, int[] indices, in CanvasRange range)
    {
        Reserve(range.VertexCount, range.IndexCount);
        var copy = range with { FirstVertex = VertexCount, FirstIndex = IndexCount };
        vertices.AsSpan(range.FirstVertex, range.VertexCount).CopyTo(Vertices.AsSpan(VertexCount));
        // Indices count from the start of the whole array, so they move along with the vertices:
        // from first vertex 40 to 12 the shift is -28, and index 41 becomes 13.
        var shift = VertexCount - range.FirstVertex;
        for (var i = 0; i < range.IndexCount; i++) Indices[IndexCount + i] = indices[range.FirstIndex + i] + shift;
        VertexCount += range.VertexCount;
        IndexCount += range.IndexCount;
        return copy;
    }

    /// <summary>
    /// An element with nothing to show gets a range with an IndexCount of 0, which CanvasBatches
    /// passes over.
    /// </summary>
    public CanvasRange Add(UiGraphic graphic)
    {
        var range = new CanvasRange
        {
            FirstVertex = VertexCount,
            FirstIndex = IndexCount,
            Texture = graphic.Texture,
            Material = graphic.Material,
            Clip = graphic.Around.ClipArea,
        };
        graphic.RefreshMesh();
        var mesh = graphic.Mesh;
        var tint = (graphic.Tint with { A = graphic.Tint.A * graphic.Around.Alpha }).ToBytes();
        // Read even for invisible elements, since an element only reports its next move after its place was read.
        var place = new UiPlacement(graphic.Object.ToWorld);
        if (mesh.Count == 0 || tint >> 24 == 0) return range;
        if (!place.Reaches(Depths, mesh.Min, mesh.Max))
        {
            LeftOut = true;
            return range;
        }
        // Snapping must precede Cover, or the clip test would use bounds that differ from the
        // vertices written.
        if (graphic.Around.IsPixelPerfect || graphic.SnapsToPixels)
            place.Snap(new Vector2(graphic.Rect.Min.X, graphic.Rect.Max.Y));
        var clip = range.Clip;
        var reach = place.Cover(mesh.Min, mesh.Max);
        if (!clip.Meets(reach)) return range;
        // The part inside the clip is enough for finding overlaps, as nothing is drawn beyond it.
        range.Area = clip.Cut(reach);
        if (mesh.Indices.IsEmpty) AddQuads(mesh, place, tint, clip, !clip.Holds(reach));
        else AddTriangles(mesh, place, tint, clip, !clip.Holds(reach));
        range.VertexCount = VertexCount - range.FirstVertex;
        range.IndexCount = IndexCount - range.FirstIndex;
        return range;
    }

    /// <summary>
    /// Multiplies the four 8-bit channels separately as fractions of 255. The 127 rounds to the
    /// nearest value: 128 times 128 gives 16511 / 255 = 64, and 255 leaves the other factor
    /// unchanged.
    /// </summary>
    private static uint Multiply(uint a, uint b)
    {
        if (a == White) return b;
        var result = 0u;
        for (var shift = 0; shift < 32; shift += 8)
        {
            var product = (a >> shift & 0xFF) * (b >> shift & 0xFF) + 127;
            result |= product / 255 << shift;
        }
        return result;
    }

    private void AddQuads(UiMesh mesh, in UiPlacement place, uint tint, in UiArea clip, bool cuts)
    {
        var corners = mesh.Corners;
        // White times the tint is the tint itself, so this pair is a valid first result to reuse.
        var (former, tinted) = (White, tint);
        for (var i = 0; i + 3 < corners.Length; i += 4)
        {
            var source = corners.Slice(i, 4);
            // Letters without a picture, tags and collapsed quads have no area.
            if (source[0].Position.X == source[2].Position.X || source[0].Position.Y == source[2].Position.Y) continue;
            if ((source[0].Color | source[1].Color | source[2].Color | source[3].Color | source[0].Outline) >> 24 == 0) continue;
            // Must come before the span is taken, since it may replace the array. The counts stay
            // as they are until the quad is accepted, so the next one overwrites a quad that is
            // cut off entirely.
            Reserve(4, 6);
            var quad = Vertices.AsSpan(VertexCount, 4);
            source.CopyTo(quad);
            foreach (ref var corner in quad)
            {
                corner.Position = place.ToWorld(corner.Position);
                if (tint == White) continue;
                // Most corners have the same colour as the previous one.
                if (corner.Color != former) (former, tinted) = (corner.Color, Multiply(corner.Color, tint));
                corner.Color = tinted;
                if (corner.Outline != 0) corner.Outline = Multiply(corner.Outline, tint);
            }
            // AddPolygon copies its input before it writes, so the quad may lie where the result
            // goes.
            if (cuts && !IsUpright(quad)) AddPolygon(quad, clip);
            else if (!cuts || CutUpright(quad, clip)) AddQuad();
        }
    }

    /// <summary>Adds the indices for a quad whose corners are already written.</summary>
    private void AddQuad()
    {
        // Both triangles share the diagonal from the first to the third corner: at vertex 8 they
        // are 8, 9, 10 and 8, 10, 11. The caller must have reserved the space.
        var indices = Indices.AsSpan(IndexCount, 6);
        (indices[0], indices[1], indices[2]) = (VertexCount, VertexCount + 1, VertexCount + 2);
        (indices[3], indices[4], indices[5]) = (VertexCount, VertexCount + 2, VertexCount + 3);
        VertexCount += 4;
        IndexCount += 6;
    }

    private void AddTriangles(UiMesh mesh, in UiPlacement place, uint tint, in UiArea clip, bool cuts)
    {
        var corners = mesh.Corners;
        var indices = mesh.Indices;
        if (!cuts)
        {
            Reserve(corners.Length, indices.Length);
            var first = VertexCount;
            foreach (ref readonly var corner in corners) Vertices[VertexCount++] = Placed(corner, place, tint);
            foreach (var index in indices) Indices[IndexCount++] = first + index;
            return;
        }
        // Allocated once outside the loop, because stack memory is only given back when the method
        // returns.
        Span<CanvasVertex> triangle = stackalloc CanvasVertex[3];
        for (var i = 0; i + 2 < indices.Length; i += 3)
        {
            for (var corner = 0; corner < 3; corner++) triangle[corner] = Placed(corners[indices[i + corner]], place, tint);
            AddPolygon(triangle, clip);
        }

        static CanvasVertex Placed(CanvasVertex corner, in UiPlacement place, uint tint)
        {
            corner.Position = place.ToWorld(corner.Position);
            corner.Color = Multiply(corner.Color, tint);
            return corner;
        }
    }

    /// <summary>
    /// Requires the order top left, top right, bottom right, bottom left, which CutUpright relies
    /// on. A mirrored or turned quad fails and is cut as a polygon.
    /// </summary>
    private static bool IsUpright(ReadOnlySpan<CanvasVertex> quad) =>
        quad[0].Position.X == quad[3].Position.X && quad[1].Position.X == quad[2].Position.X
        && quad[0].Position.Y == quad[1].Position.Y && quad[2].Position.Y == quad[3].Position.Y
        && quad[0].Position.X < quad[1].Position.X && quad[0].Position.Y > quad[3].Position.Y;

    /// <summary>Cuts an upright quad off at an area's edges; false if nothing remains.</summary>
    internal static bool CutUpright(Span<CanvasVertex> quad, in UiArea clip)
    {
        var (left, top) = (quad[0].Position.X, quad[0].Position.Y);
        var (right, bottom) = (quad[2].Position.X, quad[2].Position.Y);
        // Also ensures that width and height are above zero for the divisions below.
        if (left >= clip.Max.X || right <= clip.Min.X || bottom >= clip.Max.Y || top <= clip.Min.Y) return false;
        if (left < clip.Min.X) CutSide(quad, 0, 1, 3, 2, (clip.Min.X - left) / (right - left));
        // Reads the left edge again, as the cut before may have moved it. For a quad from 0 to 10
        // and a clip from 2 to 8, the left becomes 2 and the share is 2 / 8, which puts the right
        // at 8; the old left would give 8.4.
        if (right > clip.Max.X) CutSide(quad, 1, 0, 2, 3, (right - clip.Max.X) / (right - quad[0].Position.X));
        if (top > clip.Max.Y) CutSide(quad, 0, 3, 1, 2, (top - clip.Max.Y) / (top - bottom));
        if (bottom < clip.Min.Y) CutSide(quad, 3, 0, 2, 1, (clip.Min.Y - bottom) / (quad[0].Position.Y - bottom));
        return true;
    }

    /// <summary>Moves two corners towards the opposite ones by a fraction of the distance.</summary>
    private static void CutSide(Span<CanvasVertex> quad, int a, int acrossA, int b, int acrossB, float share)
    {
        quad[a] = Between(quad[a], quad[acrossA], share);
        quad[b] = Between(quad[b], quad[acrossB], share);
    }

    private static CanvasVertex Between(in CanvasVertex a, in CanvasVertex b, float share)
    {
        // Starts as a copy of the first corner, so whatever isn't blended below, such as the
        // outline, comes from there.
        var corner = a;
        corner.Position = Vector3.Lerp(a.Position, b.Position, share);
        corner.Uv = Vector2.Lerp(a.Uv, b.Uv, share);
        if (a.Color != b.Color) corner.Color = Mix(a.Color, b.Color, share);
        return corner;
    }

    /// <summary>
    /// Blends each channel on its own and drops the fraction: halfway from 0 to 255 is 127.
    /// </summary>
    private static uint Mix(uint from, uint to, float share)
    {
        var result = 0u;
        for (var shift = 0; shift < 32; shift += 8)
            result |= (uint)float.Lerp(from >> shift & 0xFF, to >> shift & 0xFF, share) << shift;
        return result;
    }

    /// <summary>Cuts any polygon off at the four edges and adds the rest as a triangle fan.</summary>
    private void AddPolygon(ReadOnlySpan<CanvasVertex> polygon, in UiArea clip)
    {
        // Each edge adds at most one corner to a convex polygon, so four more places suffice: a
        // triangle can grow to seven corners.
        Span<CanvasVertex> from = stackalloc CanvasVertex[polygon.Length + 4];
        Span<CanvasVertex> to = stackalloc CanvasVertex[polygon.Length + 4];
        polygon.CopyTo(from);
        var count = polygon.Length;
        for (var edge = 0; edge < 4 && count > 0; edge++)
        {
            var kept = 0;
            for (var i = 0; i < count; i++)
            {
                ref readonly var here = ref from[i];
                ref readonly var next = ref from[(i + 1) % count];
                var (inside, nextInside) = (clip.Depth(here.Position, edge), clip.Depth(next.Position, edge));
                if (inside >= 0) to[kept++] = here;
                // Adds the crossing point where a side passes the edge. With depths of 3 and -1
                // the share is 3 / 4; the signs differ, so the divisor isn't zero.
                if (inside >= 0 != nextInside >= 0) to[kept++] = Between(here, next, inside / (inside - nextInside));
            }
            count = kept;
            // The result of one edge is the input of the next, and after the loop it is in "from".
            var swap = from;
            from = to;
            to = swap;
        }
        if (count < 3) return;
        Reserve(count, (count - 2) * 3);
        var first = VertexCount;
        foreach (ref readonly var corner in from[..count]) Vertices[VertexCount++] = corner;
        // Each triangle joins the first corner to two neighbours: five corners give three
        // triangles and nine indices.
        for (var i = 2; i < count; i++)
        {
            Indices[IndexCount++] = first;
            Indices[IndexCount++] = first + i - 1;
            Indices[IndexCount++] = first + i;
        }
    }

    /// <summary>
    /// Doubles the arrays, so that many small additions rarely copy them; the needed size decides
    /// when they are empty or doubling isn't enough.
    /// </summary>
    private void Reserve(int vertices, int indices)
    {
        var (vertexEnd, indexEnd) = (VertexCount + vertices, IndexCount + indices);
        if (vertexEnd > Vertices.Length) Array.Resize(ref Vertices, Math.Max(Vertices.Length * 2, vertexEnd));
        if (indexEnd > Indices.Length) Array.Resize(ref Indices, Math.Max(Indices.Length * 2, indexEnd));
    }
}
