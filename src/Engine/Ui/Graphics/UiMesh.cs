using System.Numerics;

namespace Engine;

/// <summary>
/// The corners of an interface element in its own space. Unless single corners are added, every four are a quad: upper left,
/// upper right, lower right, lower left.
/// </summary>
public sealed class UiMesh
{
    private CanvasVertex[] corners = [];
    private int[] indices = [];
    private int indexCount;
    private bool hasTriangles;

    public int Count { get; private set; }

    public Span<CanvasVertex> Corners => corners.AsSpan(0, Count);

    /// <summary>Empty while the mesh only consists of quads.</summary>
    internal ReadOnlySpan<int> Indices => indices.AsSpan(0, indexCount);

    internal Vector2 Min { get; private set; }

    internal Vector2 Max { get; private set; }

    public ref CanvasVertex this[int corner] => ref Corners[corner];

    public void Clear()
    {
        Count = indexCount = 0;
        hasTriangles = false;
    }

    public void AddQuad(Vector2 min, Vector2 max, Color color) => AddQuad(min, max, new Vector4(0, 0, 1, 1), color.ToBytes());

    /// <summary>`uv` holds the picture's lower left and upper right corners.</summary>
    public void AddQuad(Vector2 min, Vector2 max, Vector4 uv, uint color)
    {
        var added = AddQuads(1);
        added[0] = Corner(min.X, max.Y, uv.X, uv.W, color);
        added[1] = Corner(max.X, max.Y, uv.Z, uv.W, color);
        added[2] = Corner(max.X, min.Y, uv.Z, uv.Y, color);
        added[3] = Corner(min.X, min.Y, uv.X, uv.Y, color);
    }

    /// <summary>Returns the corner's index, for triangles.</summary>
    public int AddCorner(Vector2 position, Vector2 uv, Color color)
    {
        TurnIntoTriangles();
        AddCorners(1)[0] = Corner(position.X, position.Y, uv.X, uv.Y, color.ToBytes());
        return Count - 1;
    }

    public void AddTriangle(int a, int b, int c)
    {
        TurnIntoTriangles();
        var added = AddIndices(3);
        (added[0], added[1], added[2]) = (a, b, c);
    }

    /// <summary>Adds corners for the caller to fill.</summary>
    internal Span<CanvasVertex> AddQuads(int count)
    {
        if (hasTriangles) AddQuadIndices(Count, count);
        return AddCorners(count * 4);
    }

    /// <summary>Adds a moved copy of the last corners in one colour, which is drawn behind the mesh.</summary>
    internal void AddCopyBehind(int copied, Vector2 offset, Color color)
    {
        var first = Count - copied;
        AddCorners(copied);
        corners.AsSpan(0, first + copied).CopyTo(corners.AsSpan(copied));
        for (var i = 0; i < copied; i++)
        {
            ref var copy = ref corners[i];
            copy = corners[first + copied + i];
            copy.Position += new Vector3(offset, 0);
            copy.Color = (color with { A = color.A * (copy.Color >> 24) / 255f }).ToBytes();
            if (copy.Outline != 0) copy.Outline = copy.Color;
        }
        if (!hasTriangles) return;
        // The triangles of the copied corners are the last ones, since they use no earlier corner.
        var skipped = 0;
        while (skipped < indexCount && indices[skipped] < first) skipped += 3;
        var more = indexCount - skipped;
        AddIndices(more);
        indices.AsSpan(0, indexCount - more).CopyTo(indices.AsSpan(more));
        for (var i = 0; i < more; i++) indices[i] = indices[more + skipped + i] - first;
        for (var i = more; i < indexCount; i++) indices[i] += copied;
    }

    internal void MeasureBounds()
    {
        var (min, max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        foreach (ref var corner in Corners)
        {
            var position = new Vector2(corner.Position.X, corner.Position.Y);
            (min, max) = (Vector2.Min(min, position), Vector2.Max(max, position));
        }
        (Min, Max) = (min, max);
    }

    private static CanvasVertex Corner(float x, float y, float u, float v, uint color) =>
        new() { Position = new Vector3(x, y, 0), Uv = new Vector2(u, v), Color = color };

    private void TurnIntoTriangles()
    {
        if (hasTriangles) return;
        hasTriangles = true;
        AddQuadIndices(0, Count / 4);
    }

    private void AddQuadIndices(int corner, int quads)
    {
        var added = AddIndices(quads * 6);
        for (var i = 0; i < added.Length; i += 6, corner += 4)
        {
            (added[i], added[i + 1], added[i + 2]) = (corner, corner + 1, corner + 2);
            (added[i + 3], added[i + 4], added[i + 5]) = (corner, corner + 2, corner + 3);
        }
    }

    private Span<CanvasVertex> AddCorners(int count)
    {
        if (Count + count > corners.Length) Array.Resize(ref corners, Math.Max(corners.Length * 2, Count + count));
        Count += count;
        return corners.AsSpan(Count - count, count);
    }

    private Span<int> AddIndices(int count)
    {
        if (indexCount + count > indices.Length) Array.Resize(ref indices, Math.Max(indices.Length * 2, indexCount + count));
        indexCount += count;
        return indices.AsSpan(indexCount - count, count);
    }
}
