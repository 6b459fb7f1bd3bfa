using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Pack.Art.Painting;

/// <summary>A picture while it is painted: colours multiplied by their alpha, rows from the top down.</summary>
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

    /// <summary>Lays another picture over this one; what reaches beyond the edge is lost.</summary>
    public void Place(Picture other, int left, int top, float strength = 1)
    {
        for (var y = Math.Max(0, -top); y < Math.Min(other.Height, height - top); y++)
        {
            for (var x = Math.Max(0, -left); x < Math.Min(other.Width, width - left); x++)
            {
                var over = other[x, y] * strength;
                ref var pixel = ref this[x + left, y + top];
                pixel = pixel * (1 - over.W) + over;
            }
        }
    }

    /// <summary>Keeps only what another picture of the same size covers.</summary>
    public void KeepInside(Picture mask)
    {
        for (var i = 0; i < pixels.Length; i++) pixels[i] *= mask.pixels[i].W;
    }

    public byte[] ToBytes()
    {
        var bytes = new byte[width * height * 4];
        var colors = MemoryMarshal.Cast<byte, uint>(bytes.AsSpan());
        for (var i = 0; i < pixels.Length; i++)
        {
            var (pixel, alpha) = (pixels[i], pixels[i].W);
            if (alpha > 0) colors[i] = new Color(pixel.X / alpha, pixel.Y / alpha, pixel.Z / alpha, alpha).ToBytes();
        }
        return bytes;
    }

    public Texture ToTexture(string name) => new(width, height, ToBytes()) { Name = name };
}
