using System.Numerics;

namespace Engine;

/// <summary>
/// The window's size in units. A unit is as large as possible so that 1334 × 750 units fit into the window; pointer, cameras and
/// canvases use it. Only render targets, screenshots and glyph pictures are measured in pixels.
/// </summary>
[ForScripts]
public static class Screen
{
    public const float LeastWidth = 1334;
    public const float LeastHeight = 750;

    public static int PixelWidth { get; private set; } = (int)LeastWidth;

    public static int PixelHeight { get; private set; } = (int)LeastHeight;

    public static float PixelsPerUnit { get; private set; } = 1;

    public static float Width => PixelWidth / PixelsPerUnit;

    public static float Height => PixelHeight / PixelsPerUnit;

    public static Vector2 Size => new(Width, Height);

    /// <summary>Raised after a change of the size.</summary>
    public static event Action? Resized;

    public static void Resize(int pixelWidth, int pixelHeight)
    {
        if (pixelWidth <= 0 || pixelHeight <= 0 || (pixelWidth == PixelWidth && pixelHeight == PixelHeight)) return;
        (PixelWidth, PixelHeight) = (pixelWidth, pixelHeight);
        PixelsPerUnit = Math.Min(pixelWidth / LeastWidth, pixelHeight / LeastHeight);
        Listeners.Call(Resized);
    }
}
