/*
 * Keeps textures on the graphics card in step with their pixels and settings. IdOf is the way in:
 * it compares the texture's state with what was last sent and calls Refresh only if something
 * differs. Refresh selects the texture, uploads its changed parts and then sets its sampling;
 * these steps act on the selected texture, so selecting must come first.
 */
using System.Buffers;

namespace Engine;

/// <summary>Uploads textures to the graphics card when they are first drawn, and after changes.</summary>
internal static unsafe class GpuTextures
{
    /// <summary>
    /// Null and destroyed textures are drawn as white. A refresh changes which texture is selected,
    /// so callers can't rely on the earlier selection.
    /// </summary>
    public static uint IdOf(Texture? texture)
    {
        if (texture is null || texture.IsDestroyed) texture = PlainTextures.White;
        if (texture.GpuId == 0 || texture.ChangedParts.Count > 0 || texture.SeenSampling != SamplingOf(texture)) Refresh(texture);
        return texture.GpuId;
    }

    /// <summary>
    /// Packs the settings into one number, so that a single comparison finds a change: the filter
    /// from bit 0, the wrap from bit 4, the dropped levels from bit 8. Values of 2, 1 and 1 give 2
    /// + 16 + 256 = 274.
    /// </summary>
    private static int SamplingOf(Texture texture) =>
        (int)texture.Filter | (int)texture.Wrap << 4 | TextureQuality.DroppedLevels << 8;

    private static void Refresh(Texture texture)
    {
        if (texture.GpuId == 0) Create(texture);
        else GlState.SelectTexture(texture.GpuId);
        // The pixels go first, since SetSampling creates the mipmaps from them.
        Upload(texture);
        SetSampling(texture);
    }

    private static void Create(Texture texture)
    {
        uint id;
        Gl.GenTextures(1, &id);
        texture.GpuId = id;
        GlState.SelectTexture(id);
        // Null only reserves the storage; Upload can then replace parts of it.
        Gl.TexImage2D(Gl.Texture2D, 0, Gl.Rgba8, texture.Width, texture.Height, 0, Gl.Rgba, Gl.UnsignedByte, null);
        texture.PixelsChanged();
    }

    private static void SetSampling(Texture texture)
    {
        var small = texture.Filter switch
        {
            TextureFilter.Point => Gl.Nearest,
            TextureFilter.Smooth when texture is not RenderTexture => Gl.LinearMipmapLinear,
            _ => Gl.Linear,
        };
        // The number of the smallest level, a single pixel: 8 for 256 × 64. It limits the dropped
        // levels below, so that at least this level remains.
        var levels = (int)MathF.Log2(Math.Max(texture.Width, texture.Height));
        var wrap = texture.Wrap == TextureWrap.Repeat ? Gl.Repeat : Gl.ClampToEdge;
        Gl.TexParameteri(Gl.Texture2D, Gl.MinFilter, small);
        Gl.TexParameteri(Gl.Texture2D, Gl.MagFilter, texture.Filter == TextureFilter.Point ? Gl.Nearest : Gl.Linear);
        Gl.TexParameteri(Gl.Texture2D, Gl.WrapS, wrap);
        Gl.TexParameteri(Gl.Texture2D, Gl.WrapT, wrap);
        Gl.TexParameteri(Gl.Texture2D, Gl.BaseLevel, 0);
        if (small == Gl.LinearMipmapLinear)
        {
            // Mipmaps are created from the lowest level in use.
            Gl.GenerateMipmap(Gl.Texture2D);
            Gl.TexParameteri(Gl.Texture2D, Gl.BaseLevel, Math.Min(TextureQuality.DroppedLevels, levels));
        }
        texture.SeenSampling = SamplingOf(texture);
    }

    private static void Upload(Texture texture)
    {
        var parts = texture.ChangedParts;
        while (parts.Count > 0)
        {
            // Parts may be taken from the end, as each copies the current pixels and overlaps thus
            // give the same result in any order. Without pixels, they are just removed, or IdOf
            // would refresh each time.
            var part = parts[^1];
            parts.RemoveAt(parts.Count - 1);
            if (texture.Pixels is { } pixels) Upload(texture, pixels, part);
        }
        if (!texture.KeepsPixels) texture.Pixels = null;
    }

    private static void Upload(Texture texture, byte[] pixels, (int X, int Y, int Width, int Height) part)
    {
        var (x, y, width, height) = part;
        // The graphics card counts rows from the bottom, pictures from the top.
        var rowBytes = width * 4;
        // The rented array may be longer than needed and hold old bytes, but just the part's bytes
        // are written and sent.
        var turned = ArrayPool<byte>.Shared.Rent(rowBytes * height);
        for (var row = 0; row < height; row++)
            pixels.AsSpan(((y + row) * texture.Width + x) * 4, rowBytes).CopyTo(turned.AsSpan((height - 1 - row) * rowBytes));
        // In a texture 100 high, a part at y = 10 with 20 rows starts at 100 - 10 - 20 = 70 from
        // the bottom.
        fixed (byte* data = turned)
            Gl.TexSubImage2D(Gl.Texture2D, 0, x, texture.Height - y - height, width, height, Gl.Rgba, Gl.UnsignedByte, data);
        ArrayPool<byte>.Shared.Return(turned);
    }
}
