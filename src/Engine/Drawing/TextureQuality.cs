namespace Engine;

/// <summary>Reduces the size of textures to save time on the graphics card.</summary>
public static class TextureQuality
{
    /// <summary>
    /// The number of the largest mipmap levels of <see cref="TextureFilter.Smooth"/> textures that are not used; 0 for full size.
    /// </summary>
    public static int DroppedLevels { get; set; }
}
