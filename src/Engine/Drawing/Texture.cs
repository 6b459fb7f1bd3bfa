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
public class Texture : Asset
{
    /// <summary>Four bytes a pixel, red first. The graphics card gets them when the texture is first drawn.</summary>
    public Texture(int width, int height, byte[]? pixels)
    {
        (Width, Height, Pixels) = (width, height, pixels);
        if (pixels is not null && pixels.Length != width * height * 4)
            throw new ArgumentException($"{pixels.Length} bytes are no picture of {width} × {height}.", nameof(pixels));
    }

    public int Width { get; protected set; }

    public int Height { get; protected set; }

    public TextureFilter Filter { get; init; } = TextureFilter.Linear;

    public TextureWrap Wrap { get; init; } = TextureWrap.Clamp;

    /// <summary>Null once they were given up after the upload, and for render textures.</summary>
    public byte[]? Pixels { get; internal set; }

    /// <summary>Keeps the pixels in memory after the upload, for those who read or change them.</summary>
    public bool KeepsPixels { get; init; }

    /// <summary>The graphics card's number; 0 until first drawn.</summary>
    internal uint GpuId { get; set; }

    /// <summary>Marks changed pixels for the next upload.</summary>
    public void PixelsChanged() => Changed = true;

    internal bool Changed { get; set; }

    protected override void Release()
    {
        Pixels = null;
        if (GpuId != 0) GpuTrash.Textures.Enqueue(GpuId);
        GpuId = 0;
    }
}
