namespace Engine;

public enum TextureFilter
{
    Point,
    Linear,
    /// <summary>Linear with smaller copies for the distance.</summary>
    Smooth,
}

public enum TextureWrap
{
    Clamp,
    Repeat,
}

/// <summary>A picture for drawing. Rows run from the top down; uv (0, 0) is its lower left corner all the same.</summary>
[Stored]
[ForScripts]
public partial class Texture : Asset
{
    private const int MostParts = 100;

    public Texture() { }

    /// <summary>Four bytes a pixel, red first. The graphics card gets them when the texture is first drawn.</summary>
    public Texture(int width, int height, byte[]? pixels)
    {
        (Width, Height, Pixels) = (width, height, pixels);
        if (pixels is not null && pixels.Length != width * height * 4)
            throw new ArgumentException($"{pixels.Length} bytes are no picture of {width} × {height}.", nameof(pixels));
    }

    /// <summary>Gives the graphics card's number back when the last reference is gone.</summary>
    ~Texture()
    {
        if (GpuId != 0) GpuTrash.Textures.Enqueue(GpuId);
    }

    [Stored] public int Width { get; protected set; }

    [Stored] public int Height { get; protected set; }

    [Stored] public TextureFilter Filter { get; set; } = TextureFilter.Linear;

    [Stored] public TextureWrap Wrap { get; set; } = TextureWrap.Clamp;

    /// <summary>Null once they were given up after the upload, and for render textures.</summary>
    [Stored] public byte[]? Pixels { get; internal set; }

    /// <summary>Keeps the pixels in memory after the upload, for those who read or change them.</summary>
    [Stored] public bool KeepsPixels { get; set; }

    /// <summary>The graphics card's number; 0 until first drawn.</summary>
    internal uint GpuId { get; set; }

    /// <summary>Marks changed pixels for the next upload.</summary>
    public void PixelsChanged()
    {
        ChangedParts.Clear();
        ChangedParts.Add((0, 0, Width, Height));
    }

    /// <summary>Marks a part, counted from the upper left, so that only it is uploaded.</summary>
    public void PixelsChanged(int x, int y, int width, int height)
    {
        if (ChangedParts.Count == MostParts) PixelsChanged();
        else ChangedParts.Add((x, y, width, height));
    }

    /// <summary>Each goes up by itself: two new letters far apart must not take the whole atlas along.</summary>
    internal List<(int X, int Y, int Width, int Height)> ChangedParts { get; } = [];

    /// <summary>With which filter, wrapping and dropped levels the graphics card has it.</summary>
    internal int SeenSampling { get; set; } = -1;

    protected override void Release()
    {
        Pixels = null;
        if (GpuId != 0) GpuTrash.Textures.Enqueue(GpuId);
        GpuId = 0;
    }
}
