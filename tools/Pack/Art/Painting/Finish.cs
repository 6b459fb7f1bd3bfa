/*
 * Adds light effects to a finished picture by changing its pixels in place; both extension methods
 * return the same instance, so calls can be chained. Shine gathers bright pixels in a coarse grid,
 * spreads them there with Blur and reads the grid back smoothly with Between, while Vignette needs
 * only each pixel's position. Rows can run in parallel because each writes only its own pixels and
 * reads others only from pictures that don't change meanwhile.
 */
using System.Numerics;

namespace Pack.Art.Painting;

/// <summary>The final effects on a finished picture.</summary>
internal static class Finish
{
    private const int Coarse = 4;

    /// <summary>Lets bright places shine into their surroundings.</summary>
    public static Picture Shine(this Picture picture, float strength, float from = 0.72f)
    {
        // Rounded up, so that a partial cell at the edge counts too: a width of 10 gives (10 + 3)
        // / 4 = 3 cells, and the last one repeats column 9.
        var (width, height) = ((picture.Width + Coarse - 1) / Coarse, (picture.Height + Coarse - 1) / Coarse);
        var light = new Picture(width, height);
        Parallel.For(0, height, y =>
        {
            for (var x = 0; x < width; x++)
            {
                var sum = Vector4.Zero;
                for (var i = 0; i < Coarse * Coarse; i++)
                {
                    var pixel = picture[Math.Min(x * Coarse + i % Coarse, picture.Width - 1),
                        Math.Min(y * Coarse + i / Coarse, picture.Height - 1)];
                    var brightest = Math.Max(pixel.X, Math.Max(pixel.Y, pixel.Z));
                    // The excess over the threshold is the weight, so that light sets in
                    // gradually: with 0.72, a brightness of 0.86 counts half. The threshold must
                    // stay below 1.
                    if (brightest > from) sum += pixel * ((brightest - from) / (1 - from));
                }
                light[x, y] = sum / (Coarse * Coarse);
            }
        });
        // Across, then down: 19 + 19 reads a cell instead of 361 for a square. Both passes
        // together carry light up to 18 cells, which are 72 pixels.
        for (var pass = 0; pass < 2; pass++) light = Blur(Blur(light, 1, 0), 0, 1);
        Parallel.For(0, picture.Height, y =>
        {
            for (var x = 0; x < picture.Width; x++)
            {
                ref var pixel = ref picture[x, y];
                // Cell centres lie at halves, hence the shift: pixel 6 reads at 6.5 / 4 - 0.5 =
                // 1.125, an eighth of the way from cell 1 to cell 2.
                var glow = Between(light, (x + 0.5f) / Coarse - 0.5f, (y + 0.5f) / Coarse - 0.5f) * strength;
                // Blended in "screen" mode, so that nothing turns plain white.
                pixel = new Vector4(pixel.X + glow.X * (1 - pixel.X), pixel.Y + glow.Y * (1 - pixel.Y),
                    pixel.Z + glow.Z * (1 - pixel.Z), pixel.W);
            }
        });
        return picture;
    }

    /// <summary>Darkens the corners, so that the eye stays in the middle.</summary>
    public static Picture Vignette(this Picture picture, float strength)
    {
        var size = new Vector2(picture.Width, picture.Height);
        Parallel.For(0, picture.Height, y =>
        {
            for (var x = 0; x < picture.Width; x++)
            {
                // About 1 in the corners, 0.5 in the middle of an edge and 0 at the centre.
                // Squared below, it takes only a quarter of the strength at that edge.
                var away = (new Vector2(x, y) / size * 2 - Vector2.One).LengthSquared() / 2;
                var shade = 1 - strength * away * away;
                picture[x, y] *= new Vector4(shade, shade, shade, 1);
            }
        });
        return picture;
    }

    private static Picture Blur(Picture picture, int stepX, int stepY)
    {
        const int reach = 9;
        var blurred = new Picture(picture.Width, picture.Height);
        Parallel.For(0, picture.Height, y =>
        {
            for (var x = 0; x < picture.Width; x++)
            {
                var (sum, weights) = (Vector4.Zero, 0f);
                for (var i = -reach; i <= reach; i++)
                {
                    var weight = 1 - MathF.Abs(i) / (reach + 1);
                    sum += picture[Math.Clamp(x + i * stepX, 0, picture.Width - 1),
                        Math.Clamp(y + i * stepY, 0, picture.Height - 1)] * weight;
                    weights += weight;
                }
                blurred[x, y] = sum / weights;
            }
        });
        return blurred;
    }

    private static Vector4 Between(Picture picture, float x, float y)
    {
        (x, y) = (Math.Clamp(x, 0, picture.Width - 1.001f), Math.Clamp(y, 0, picture.Height - 1.001f));
        var (left, top) = ((int)x, (int)y);
        var (right, bottom) = (Math.Min(left + 1, picture.Width - 1), Math.Min(top + 1, picture.Height - 1));
        return Vector4.Lerp(Vector4.Lerp(picture[left, top], picture[right, top], x - left),
            Vector4.Lerp(picture[left, bottom], picture[right, bottom], x - left), y - top);
    }
}
