/*
 * Provides shared textures of one pixel, created once and found by field or by name; GpuTextures
 * also draws White in place of a missing or destroyed texture.
 */
namespace Engine;

/// <summary>Textures of a single pixel, used where none is set.</summary>
internal static class PlainTextures
{
    public static readonly Texture White = Make(255, 255, 255, 255);
    public static readonly Texture Black = Make(0, 0, 0, 255);
    public static readonly Texture Grey = Make(128, 128, 128, 255);
    public static readonly Texture Clear = Make(0, 0, 0, 0);

    /// <summary>A normal map without bumps.</summary>
    public static readonly Texture Flat = Make(128, 128, 255, 255);

    /// <summary>
    /// Names must match exactly, including case; others throw.
    /// </summary>
    public static Texture Find(string name) => name switch
    {
        "white" => White,
        "black" => Black,
        "grey" => Grey,
        "clear" => Clear,
        "flat" => Flat,
        _ => throw new FormatException($"there is no plain texture \"{name}\""),
    };

    /// <summary>
    /// KeepsPixels stops the upload from dropping the pixel from memory.
    /// </summary>
    private static Texture Make(byte r, byte g, byte b, byte a) => new(1, 1, [r, g, b, a]) { KeepsPixels = true };
}
