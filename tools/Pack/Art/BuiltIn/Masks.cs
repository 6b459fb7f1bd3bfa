using System.Numerics;
using Engine;
using Pack.Art.Painting;

namespace Pack.Art.BuiltIn;

/// <summary>Textures that shaders read as numbers: noise to dissolve by, curves of light, the red rim of danger.</summary>
internal static class Masks
{
    /// <summary>Soft grey noise that repeats without a seam. Its dark parts dissolve first.</summary>
    public static Picture Noise(int size, int cells)
    {
        var picture = new Picture(size, size);
        Parallel.For(0, size, y =>
        {
            for (var x = 0; x < size; x++)
            {
                var (sum, strength, total) = (0f, 1f, 0f);
                for (var scale = cells; scale <= cells * 8; scale *= 2)
                {
                    sum += ValueAt((float)x / size * scale, (float)y / size * scale, scale) * strength;
                    total += strength;
                    strength *= 0.55f;
                }
                // Stretched, since sums of noise are mostly near their mean.
                picture[x, y] = Grey((sum / total - 0.5f) * 1.7f + 0.5f);
            }
        });
        return picture;
    }

    /// <summary>A texture whose brightness follows a curve from left to right.</summary>
    public static Picture Curve(Func<float, float> value)
    {
        var picture = new Picture(256, 4);
        for (var x = 0; x < 256; x++)
            for (var y = 0; y < 4; y++) picture[x, y] = Grey(value(x / 255f));
        return picture;
    }

    /// <summary>A tint for the edges of the whole screen, with an uneven border.</summary>
    public static Picture Rim(Color color, float roughness)
    {
        var noise = Noise(256, 6);
        var picture = new Picture(256, 256);
        for (var y = 0; y < 256; y++)
            for (var x = 0; x < 256; x++) picture[x, y] =
                new Vector4(color.R, color.G, color.B, 1) * (1 - roughness * noise[x, y].X);
        return picture;
    }

    private static Vector4 Grey(float value)
    {
        value = Math.Clamp(value, 0, 1);
        return new Vector4(value, value, value, 1);
    }

    private static float ValueAt(float x, float y, int period)
    {
        var (left, top) = ((int)x, (int)y);
        var (across, down) = (Figures.Motions.Smooth(x - left), Figures.Motions.Smooth(y - top));
        return float.Lerp(float.Lerp(Hash(left, top, period), Hash(left + 1, top, period), across),
            float.Lerp(Hash(left, top + 1, period), Hash(left + 1, top + 1, period), across), down);
    }

    private static float Hash(int x, int y, int period)
    {
        var value = (uint)(x % period * 374761393 + y % period * 668265263 + period * 2246822519);
        value = (value ^ value >> 13) * 1274126177;
        return ((value ^ value >> 16) & 0xFFFF) / 65535f;
    }
}
