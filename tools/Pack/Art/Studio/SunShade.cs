using System.Numerics;
using Engine;

namespace Pack.Art.Studio;

/// <summary>Tells which places are in the sun, by a depth map of the scene as seen from the sun.</summary>
internal sealed class SunShade
{
    private const int MostSamples = 4096;
    private const float MostReach = 46;

    private readonly DepthMap map;
    private readonly Vector3 right, up, way, centre;
    private readonly float scale;

    /// <param name="samples">The largest side length of the depth map.</param>
    public SunShade(List<Facet> facets, Vector3 sunWay, int samples = MostSamples)
    {
        way = sunWay;
        right = Vector3.Cross(Vector3.UnitY, way).Normalized();
        up = Vector3.Cross(way, right);
        var bounds = Bounds.Empty;
        foreach (var facet in facets)
            if (!facet.IsMirrored) bounds = bounds.With(facet.A).With(facet.B).With(facet.C);
        centre = bounds.Centre;
        // Farther away there are only hills in the haze, whose shadows would hide the valley.
        var reach = Math.Min(bounds.Size.Length() * 0.5f, MostReach);
        var size = (int)Math.Min(reach * 200, samples);
        (map, scale) = (new DepthMap(size, size, hasFacets: false), size * 0.5f / reach);
        map.Draw([.. facets.Where(f => !f.IsMirrored && Vector3.Distance(f.A, centre) < reach)
            .Select((f, i) => new Projected(OnMap(f.A), OnMap(f.B), OnMap(f.C), i))]);
    }

    /// <summary>
    /// 0 in the shade, 1 in the sun, with soft edges. The flatter the light, the more tolerance keeps a
    /// surface from shading itself.
    /// </summary>
    public float LightAt(Vector3 point, float steepness)
    {
        var at = OnMap(point);
        var slack = 0.03f + 2.5f / scale * MathF.Sqrt(1 - steepness * steepness) / Math.Max(steepness, 0.05f);
        var light = 0;
        for (var i = 0; i < 9; i++)
        {
            var (x, y) = ((int)(at.X + i % 3 - 1), (int)(at.Y + i / 3 - 1));
            if ((uint)x >= map.Width || (uint)y >= map.Height || map.Near[y * map.Width + x] <= at.Z + slack) light++;
        }
        return light / 9f;
    }

    private Vector3 OnMap(Vector3 point)
    {
        var at = point - centre;
        return new Vector3(map.Width * 0.5f + Vector3.Dot(at, right) * scale, map.Width * 0.5f - Vector3.Dot(at, up) * scale,
            -Vector3.Dot(at, way));
    }
}
