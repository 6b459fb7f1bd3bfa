using System.Numerics;
using Engine;

namespace Pack.Art.Studio;

/// <summary>Light for the game itself, worked out beforehand: what stands throws shadows, lanterns light up their surroundings.</summary>
internal sealed partial class Stage
{
    private const int TexelsInUnit = 10;

    /// <summary>How far lanterns are seen to shine, and how far apart they hang at least.</summary>
    private const float LanternReach = 9, LanternsApart = 0.8f;

    private static readonly Vector3 LanternLight = new(2.6f, 1.5f, 0.75f);

    /// <summary>
    /// The light on level ground from above, north on top, as shares of what an open place gets by day.
    /// </summary>
    /// <param name="reach">Units a side, around the middle.</param>
    public Texture BakeGround(string name, int reach, Daytime byDay)
    {
        shade ??= new SunShade(facets, sunWay);
        var size = reach * TexelsInUnit;
        var (open, lanterns) = (LightOnGround(byDay, 1), FindLanterns());
        var pixels = new byte[size * size * 4];
        Parallel.For(0, size, row =>
        {
            for (var column = 0; column < size; column++)
            {
                var place = new Vector3(column + 0.5f, 0, size - row - 0.5f) / TexelsInUnit - new Vector3(reach, 0, reach) / 2;
                var light = LightOnGround(day, shade.LightAt(place, -sunWay.Y));
                foreach (var lantern in lanterns) light += LightOf(lantern, place);
                var share = Vector3.Min(light / open, Vector3.One) * 255;
                var at = (row * size + column) * 4;
                (pixels[at], pixels[at + 1], pixels[at + 2], pixels[at + 3]) = ((byte)share.X, (byte)share.Y, (byte)share.Z, 255);
            }
        });
        return new Texture(size, size, pixels) { Name = name };
    }

    private static Vector3 LightOnGround(Daytime day, float sun) => Part(day.SkyLight) + Part(day.Sun) * (-day.SunWay.Y * sun);

    private static Vector3 LightOf(Vector3 lantern, Vector3 place)
    {
        var distance = Vector3.Distance(lantern, place);
        if (distance > LanternReach) return Vector3.Zero;
        var fading = 1 - distance / LanternReach;
        return LanternLight * (fading * fading * lantern.Y / distance / (1 + distance * distance * 0.12f));
    }

    /// <summary>The middles of all that burns.</summary>
    private List<Vector3> FindLanterns()
    {
        var found = new List<(Vector3 Sum, int Count)>();
        foreach (var facet in facets)
        {
            if (facet.Glow <= 0 || facet.IsMirrored) continue;
            var middle = (facet.A + facet.B + facet.C) / 3;
            var near = found.FindIndex(lantern => Vector3.Distance(lantern.Sum / lantern.Count, middle) < LanternsApart);
            if (near < 0) found.Add((middle, 1));
            else found[near] = (found[near].Sum + middle, found[near].Count + 1);
        }
        return [.. found.Select(static lantern => lantern.Sum / lantern.Count)];
    }
}
