namespace Engine;

public enum TextureFilter
{
    Point,
    Linear,
    /// <summary>Linear, with mipmaps for the distance.</summary>
    Smooth,
}

public enum TextureWrap
{
    Clamp,
    Repeat,
}

/// <summary>A picture for drawing. Its rows are stored from top to bottom, but uv (0, 0) is the lower left corner.</summary>
[Stored]
[ForScripts]
public partial class Texture : Asset
{
    private const int MostParts = 100;

    public Texture() { }

    /// <summary>
    /// Creates a texture from four bytes for each pixel, red first. They are uploaded when the texture is first drawn.
    /// </summary>
    public Texture(int width, int height, byte[]? pixels)
    {
        (Width, Height, Pixels) = (width, height, pixels);
        if (pixels is not null && pixels.Length != width * height * 4)
            throw new ArgumentException($"{pixels.Length} bytes are no picture of {width} × {height}.", nameof(pixels));
    }

    /// <summary>Frees the texture on the graphics card after the last reference is gone.</summary>
    ~Texture()
    {
        if (GpuId != 0) GpuTrash.Textures.Enqueue(GpuId);
    }

    [Stored] public int Width { get; protected set; }

    [Stored] public int Height { get; protected set; }

    [Stored] public TextureFilter Filter { get; set; } = TextureFilter.Linear;

    [Stored] public TextureWrap Wrap { get; set; } = TextureWrap.Clamp;

    /// <summary>Null after the upload, unless `KeepsPixels` is set, and for render textures.</summary>
    [Stored] public byte[]? Pixels { get; internal set; }

    /// <summary>Whether the pixels stay in memory after the upload, for code that reads or changes them.</summary>
    [Stored] public bool KeepsPixels { get; set; }

    /// <summary>The graphics card's number; 0 until the texture is first drawn.</summary>
    internal uint GpuId { get; set; }

    /// <summary>Each part is uploaded separately: for two new letters far apart, not the whole atlas between them.</summary>
    internal List<(int X, int Y, int Width, int Height)> ChangedParts { get; } = [];

    /// <summary>The filter, wrapping and dropped levels that were last sent to the graphics card.</summary>
    internal int SeenSampling { get; set; } = -1;

    /// <summary>Must be called after pixels were changed, so that they are uploaded again.</summary>
    public void PixelsChanged()
    {
        ChangedParts.Clear();
        ChangedParts.Add((0, 0, Width, Height));
    }

    /// <summary>Like `PixelsChanged()`, but only uploads a part, measured from the upper left.</summary>
    public void PixelsChanged(int x, int y, int width, int height)
    {
        if (ChangedParts.Count == MostParts) PixelsChanged();
        else ChangedParts.Add((x, y, width, height));
    }

    protected override void Release()
    {
        Pixels = null;
        if (GpuId != 0) GpuTrash.Textures.Enqueue(GpuId);
        GpuId = 0;
    }
}
