namespace Engine;

/// <summary>Saves the graphics card's time on textures.</summary>
public static class TextureQuality
{
    /// <summary>
    /// How many of the largest copies of <see cref="TextureFilter.Smooth"/> textures stay unused; 0 draws them in full.
    /// </summary>
    public static int DroppedLevels { get; set; }
}
