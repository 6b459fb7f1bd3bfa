using System.Numerics;
using Engine;
using Pack.Art.Painting;

namespace Pack.Art.Studio;

internal sealed partial class Stage
{
    /// <summary>The side of the square about the origin that a picture of the ground's light covers. Map shaders know it.</summary>
    public const float GroundSide = 96;

    /// <summary>Open ground is a little darker than white, so that lanterns can brighten it.</summary>
    private const float OpenGround = 0.8f;

    private const int SkyParts = 14;

    private static readonly Vector3 LanternLight = new(1, 0.55f, 0.24f);

    /// <summary>What is not higher above the ground has its own light in the picture; what is higher only throws shadows.</summary>
    private const float LowThings = 1.7f;

    /// <summary>
    /// How much light reaches the ground and what lies low on it, seen from above with north on top, as a part of what open ground
    /// has at a time of day.
    /// </summary>
    public Picture ShootGround(int size, Func<float, float, float> heightAt, IReadOnlyList<Vector3> lanterns, Daytime open)
    {
        var sun = new SunShade(facets, sunWay);
        var sky = Enumerable.Range(0, SkyParts).Select(i =>
        {
            // Spread so that each part sends the same light on level ground.
            var (height, turn) = (MathF.Sqrt(1 - (i + 0.5f) / SkyParts), i * 2.39996f);
            var flat = MathF.Sqrt(1 - height * height);
            return new SunShade(facets, new Vector3(MathF.Sin(turn) * flat, -Math.Max(height, 0.2f), MathF.Cos(turn) * flat).Normalized(), 1024);
        }).ToArray();
        var full = Part(open.SkyLight) + Part(open.Sun) * -open.SunWay.Y;
        var low = SeeLowThings(size);
        var picture = new Picture(size, size);
        Parallel.For(0, size, row =>
        {
            for (var column = 0; column < size; column++)
            {
                var (x, z) = (((column + 0.5f) / size - 0.5f) * GroundSide, (0.5f - (row + 0.5f) / size) * GroundSide);
                var place = new Vector3(x, Math.Max(heightAt(x, z), low.Near[row * size + column]) + 0.08f, z);
                var light = Part(day.Sun) * (-sunWay.Y * SunAt(sun, place, GroundSide / size)) + Part(day.SkyLight) * SkyAt(place);
                foreach (var lantern in lanterns)
                {
                    var away = Vector3.DistanceSquared(lantern, place);
                    if (away < 60) light += LanternLight * (day.Lanterns * 4.2f / (1.5f + away) * (1 - away / 60));
                }
                picture[column, row] = new Vector4(Vector3.Min(light / full * OpenGround, Vector3.One), 1);
            }
        });
        return picture;

        float SkyAt(Vector3 place)
        {
            var seen = 0f;
            foreach (var part in sky) seen += part.LightAt(place, 0.7f);
            return 0.3f + 0.7f * seen / sky.Length;
        }

        // Soft edges: the mean over the place that one pixel shows.
        float SunAt(SunShade shade, Vector3 place, float step)
        {
            var lit = 0f;
            for (var i = 0; i < 9; i++)
                lit += shade.LightAt(place + new Vector3((i % 3 - 1) * step * 0.6f, 0, (i / 3 - 1) * step * 0.6f), -sunWay.Y);
            return lit / 9;
        }
    }

    /// <summary>How high the upper sides of low things lie.</summary>
    private DepthMap SeeLowThings(int size)
    {
        var map = new DepthMap(size, size);
        map.Draw([.. facets.Where(static f => f.Normal.Y > 0.5f && Math.Max(f.A.Y, Math.Max(f.B.Y, f.C.Y)) < LowThings)
            .Select((f, i) => new Projected(OnMap(f.A), OnMap(f.B), OnMap(f.C), i))]);
        return map;

        Vector3 OnMap(Vector3 at) => new((at.X / GroundSide + 0.5f) * size, (0.5f - at.Z / GroundSide) * size, at.Y);
    }
}
