using System.Numerics;
using Engine;

namespace Pack.Art.Studio;

/// <summary>
/// Bakes the light for the maps of the game: objects throw shadows and hide the sky, lanterns light up their surroundings.
/// </summary>
internal sealed partial class Stage
{
    private const int TexelsInUnit = 10;

    /// <summary>
    /// The resolution of the sky's light, which changes slowly over the ground, and the number of directions from which it comes.
    /// </summary>
    private const int TexelsOfSky = 4, SkyParts = 14;

    /// <summary>The distance over which lanterns shine, and the least distance between two lanterns.</summary>
    private const float LanternReach = 9, LanternsApart = 0.8f;

    /// <summary>Objects up to this height above the ground get baked light; higher ones only throw shadows.</summary>
    public const float LowThings = 1.9f;

    /// <summary>
    /// The brightness and alpha of open ground in the light map, by day and at night. Both are below 1, so that lanterns can
    /// brighten the ground further.
    /// </summary>
    private const float OpenByDay = 0.8f, OpenAtNight = 0.45f;

    private static readonly Vector3 LanternLight = new(3.2f, 1.75f, 0.8f);

    /// <summary>
    /// The share of the sky that is visible from each place on the ground, row by row from the north. It
    /// doesn't depend on the time of day.
    /// </summary>
    /// <param name="reach">The side length in units, around the centre.</param>
    public float[] SeeSky(int reach, Func<float, float, float> heightAt)
    {
        var parts = Enumerable.Range(0, SkyParts).Select(i =>
        {
            // Spread so that each part sends the same light on level ground.
            var (height, turn) = (MathF.Sqrt(1 - (i + 0.5f) / SkyParts), i * 2.39996f);
            var flat = MathF.Sqrt(1 - height * height);
            var way = new Vector3(MathF.Sin(turn) * flat, -Math.Max(height, 0.2f), MathF.Cos(turn) * flat);
            return new SunShade(facets, way.Normalized(), 1024);
        }).ToArray();
        var size = reach * TexelsOfSky;
        var low = MapLowThings(size, reach);
        var seen = new float[size * size];
        Parallel.For(0, size, row =>
        {
            for (var column = 0; column < size; column++)
            {
                var place = PlaceOf(column, row, size, reach);
                place.Y = Math.Max(heightAt(place.X, place.Z), low.Near[row * size + column]) + 0.08f;
                var sum = 0f;
                foreach (var part in parts) sum += part.LightAt(place, 0.7f);
                seen[row * size + column] = 0.3f + 0.7f * sum / SkyParts;
            }
        });
        return seen;
    }

    /// <summary>
    /// The light on the ground and on low things from above, north at the top, as shares of the light that an open place gets by
    /// day.
    /// </summary>
    public Texture BakeGround(string name, int reach, Daytime byDay, float[] sky, Func<float, float, float> heightAt)
    {
        shade ??= new SunShade(facets, sunWay);
        var size = reach * TexelsInUnit;
        var (open, lanterns, low) = (OpenLight(byDay), FindLanterns(), MapLowThings(size, reach));
        var bright = byDay.Lanterns > 0.6f ? OpenAtNight : OpenByDay;
        var pixels = new byte[size * size * 4];
        Parallel.For(0, size, row =>
        {
            for (var column = 0; column < size; column++)
            {
                var place = PlaceOf(column, row, size, reach);
                place.Y = Math.Max(heightAt(place.X, place.Z), low.Near[row * size + column]) + 0.06f;
                var light = LightOnGround(day, shade.LightAt(place, -sunWay.Y), SkyAt((float)column / size, (float)row / size));
                foreach (var lantern in lanterns) light += LightOf(lantern, place) * day.Lanterns;
                var share = light / open * bright;
                // A colour that is too bright is scaled as a whole, to keep its tone.
                share *= 255 / Math.Max(1, Math.Max(share.X, Math.Max(share.Y, share.Z)));
                var at = (row * size + column) * 4;
                (pixels[at], pixels[at + 1], pixels[at + 2], pixels[at + 3]) =
                    ((byte)share.X, (byte)share.Y, (byte)share.Z, (byte)(bright * 255));
            }
        });
        return new Texture(size, size, pixels) { Name = name };

        float SkyAt(float across, float down)
        {
            var side = reach * TexelsOfSky;
            var (x, y) = (Math.Clamp(across * side - 0.5f, 0, side - 1.001f), Math.Clamp(down * side - 0.5f, 0, side - 1.001f));
            var (at, part, ahead) = ((int)y * side + (int)x, x - (int)x, y - (int)y);
            return float.Lerp(float.Lerp(sky[at], sky[at + 1], part),
                float.Lerp(sky[Math.Min(at + side, sky.Length - 2)], sky[Math.Min(at + side, sky.Length - 2) + 1], part), ahead);
        }
    }

    private static Vector3 PlaceOf(int column, int row, int size, int reach) =>
        new((column + 0.5f) / size * reach - reach / 2f, 0, reach / 2f - (row + 0.5f) / size * reach);

    /// <summary>The light on level ground that nothing hides from sun and sky.</summary>
    public static Vector3 OpenLight(Daytime day) => LightOnGround(day, 1, 1);

    private static Vector3 LightOnGround(Daytime day, float sun, float sky) =>
        Part(day.SkyLight) * sky + Part(day.Sun) * (-day.SunWay.Y * sun);

    /// <summary>The heights of all upper sides that are low, including the low parts of high things.</summary>
    private DepthMap MapLowThings(int size, int reach)
    {
        var map = new DepthMap(size, size, hasFacets: false);
        var low = new List<Projected>();
        Span<Vector3> kept = stackalloc Vector3[4];
        foreach (var facet in facets)
        {
            if (facet.Normal.Y <= 0.5f) continue;
            var count = Cut([-facet.A, -facet.B, -facet.C], axis: 1, -LowThings, kept);
            for (var i = 2; i < count; i++)
                low.Add(new Projected(OnMap(-kept[0]), OnMap(-kept[i - 1]), OnMap(-kept[i]), low.Count));
        }
        map.Draw(low);
        return map;

        Vector3 OnMap(Vector3 at) => new((at.X / reach + 0.5f) * size, (0.5f - at.Z / reach) * size, at.Y);
    }

    private static Vector3 LightOf(Vector3 lantern, Vector3 place)
    {
        var distance = Vector3.Distance(lantern, place);
        if (distance > LanternReach) return Vector3.Zero;
        var fading = 1 - distance / LanternReach;
        var slant = Math.Clamp((lantern.Y - place.Y) / distance, 0.25f, 1);
        return LanternLight * (fading * fading * slant / (0.7f + distance * distance * 0.12f));
    }

    /// <summary>The centres of all lanterns.</summary>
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
