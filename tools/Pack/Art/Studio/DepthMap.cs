using System.Numerics;

namespace Pack.Art.Studio;

/// <summary>
/// A triangle on a picture. Its corners have x and y in samples from the upper left, and as z the nearness, which is higher for
/// nearer corners and must be linear over the picture.
/// </summary>
internal readonly record struct Projected(Vector3 A, Vector3 B, Vector3 C, int Facet);

/// <summary>For each sample of a picture how near the nearest facet is and, if wanted, which one it is.</summary>
internal sealed class DepthMap(int width, int height, bool hasFacets = true)
{
    private const int BandHeight = 24;

    private readonly List<int>[] bands =
        [.. Enumerable.Range(0, (height + BandHeight - 1) / BandHeight).Select(static _ => new List<int>())];

    public int Width => width;

    public int Height => height;

    public float[] Near { get; } = new float[width * height];

    /// <summary>-1 without a facet.</summary>
    public int[] Facet { get; } = hasFacets ? new int[width * height] : [];

    public void Draw(List<Projected> triangles)
    {
        foreach (var band in bands) band.Clear();
        for (var i = 0; i < triangles.Count; i++)
        {
            var (a, b, c, _) = triangles[i];
            // Facets that face away are invisible.
            if ((b.X - a.X) * (c.Y - a.Y) <= (b.Y - a.Y) * (c.X - a.X)) continue;
            var (top, bottom) = (Math.Min(a.Y, Math.Min(b.Y, c.Y)), Math.Max(a.Y, Math.Max(b.Y, c.Y)));
            if (bottom < 0 || top >= height || Math.Max(a.X, Math.Max(b.X, c.X)) < 0
                || Math.Min(a.X, Math.Min(b.X, c.X)) >= width) continue;
            for (var band = (int)Math.Max(top, 0) / BandHeight; band <= (int)Math.Min(bottom,
                height - 1) / BandHeight; band++) bands[band].Add(i);
        }
        // Bands share no samples, so each can be drawn on a thread of its own.
        Parallel.For(0, bands.Length, band =>
        {
            var (top, bottom) = (band * BandHeight, Math.Min((band + 1) * BandHeight, height));
            Near.AsSpan(top * width, (bottom - top) * width).Fill(float.NegativeInfinity);
            if (hasFacets) Facet.AsSpan(top * width, (bottom - top) * width).Fill(-1);
            foreach (var triangle in bands[band]) DrawOne(triangles[triangle], top, bottom);
        });
    }

    private void DrawOne(in Projected triangle, int top, int bottom)
    {
        var (a, b, c, facet) = triangle;
        var first = Math.Max((int)MathF.Ceiling(Math.Min(a.Y, Math.Min(b.Y, c.Y)) - 0.5f), top);
        var last = Math.Min((int)MathF.Floor(Math.Max(a.Y, Math.Max(b.Y, c.Y)) - 0.5f), bottom - 1);
        var area = (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
        var slopeX = ((b.Z - a.Z) * (c.Y - a.Y) - (c.Z - a.Z) * (b.Y - a.Y)) / area;
        var slopeY = ((c.Z - a.Z) * (b.X - a.X) - (b.Z - a.Z) * (c.X - a.X)) / area;
        for (var y = first; y <= last; y++)
        {
            var at = y + 0.5f;
            var (left, right) = (float.MaxValue, float.MinValue);
            Cross(a, b, at, ref left, ref right);
            Cross(b, c, at, ref left, ref right);
            Cross(c, a, at, ref left, ref right);
            var (from, to) = (Math.Max((int)MathF.Ceiling(left - 0.5f), 0), Math.Min((int)MathF.Ceiling(right - 0.5f), width));
            var near = a.Z + (from + 0.5f - a.X) * slopeX + (at - a.Y) * slopeY;
            for (var place = y * width + from; from < to; from++, place++, near += slopeX)
            {
                if (near <= Near[place]) continue;
                Near[place] = near;
                if (hasFacets) Facet[place] = facet;
            }
        }
    }

    /// <summary>Extends the span from `left` to `right` to the point where an edge crosses a row.</summary>
    private static void Cross(Vector3 from, Vector3 to, float row, ref float left, ref float right)
    {
        if (from.Y <= row == to.Y <= row) return;
        var x = from.X + (to.X - from.X) * (row - from.Y) / (to.Y - from.Y);
        (left, right) = (Math.Min(left, x), Math.Max(right, x));
    }
}
