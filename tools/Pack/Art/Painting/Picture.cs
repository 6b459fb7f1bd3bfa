using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Pack.Art.Painting;

/// <summary>A picture that is being painted: colours multiplied by their alpha, rows from the top down.</summary>
internal sealed class Picture(int width, int height)
{
    private readonly Vector4[] pixels = new Vector4[width * height];

    public int Width => width;

    public int Height => height;

    public ref Vector4 this[int x, int y] => ref pixels[y * width + x];

    /// <summary>Lays a colour over a pixel.</summary>
    public void Cover(int x, int y, Color color, float share)
    {
        var alpha = Math.Clamp(color.A * share, 0, 1);
        if (alpha <= 0) return;
        ref var pixel = ref pixels[y * width + x];
        pixel = pixel * (1 - alpha) + new Vector4(color.R, color.G, color.B, 1) * alpha;
    }

    /// <summary>Fills a shape with smooth edges; a larger softness blurs them, for glows and shadows.</summary>
    public Picture Fill(Shape shape, Brush brush, float softness = 1)
    {
        Parallel.For(0, height, y =>
        {
            for (var x = 0; x < width; x++)
            {
                var at = new Vector2(x + 0.5f, y + 0.5f);
                var share = 0.5f - shape.At(at) / softness;
                if (share > 0) Cover(x, y, brush.At(at), Math.Min(share, 1));
            }
        });
        return this;
    }

    /// <summary>Draws another picture over this one; parts beyond the edge are cut off.</summary>
    public Picture Place(Picture other, int left, int top, float strength = 1)
    {
        if (strength <= 0) return this;
        for (var y = Math.Max(0, -top); y < Math.Min(other.Height, height - top); y++)
        {
            for (var x = Math.Max(0, -left); x < Math.Min(other.Width, width - left); x++)
            {
                var over = other[x, y] * strength;
                ref var pixel = ref this[x + left, y + top];
                pixel = pixel * (1 - over.W) + over;
            }
        }
        return this;
    }

    /// <summary>Erases everything outside a shape.</summary>
    public Picture Cut(Shape shape)
    {
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++) this[x, y] *= Math.Clamp(0.5f - shape.At(new Vector2(x + 0.5f, y + 0.5f)), 0, 1);
        return this;
    }

    /// <summary>
    /// Four bytes a pixel, red first, no longer multiplied by alpha. Clear pixels take the colour of their neighbours, or edges
    /// would turn dark when the picture is drawn between pixels.
    /// </summary>
    public byte[] ToBytes()
    {
        var bytes = new byte[width * height * 4];
        Parallel.For(0, height, y =>
        {
            var colors = MemoryMarshal.Cast<byte, uint>(bytes.AsSpan(y * width * 4, width * 4));
            for (var x = 0; x < width; x++)
            {
                var pixel = this[x, y];
                var alpha = pixel.W;
                for (var i = 0; pixel.W < 1f / 512 && i < 9; i++)
                {
                    var (column, row) = (Math.Clamp(x + i % 3 - 1, 0, width - 1), Math.Clamp(y + i / 3 - 1, 0, height - 1));
                    if (this[column, row].W > 0.01f) pixel = this[column, row];
                }
                if (pixel.W > 0) colors[x] = new Color(pixel.X / pixel.W, pixel.Y / pixel.W, pixel.Z / pixel.W, alpha)
                    .ToBytes();
            }
        });
        return bytes;
    }

    public Texture ToTexture(string name) => new(width, height, ToBytes()) { Name = name };
}
