using System.Numerics;

namespace Engine;

/// <summary>A rectangle of a texture, with the borders that a sliced image leaves unstretched.</summary>
public sealed class Sprite(Texture texture, Vector2 corner, Vector2 size) : Asset
{
    public Texture Texture { get; } = texture;

    /// <summary>Pixels from the texture's lower left.</summary>
    public Vector2 Corner { get; } = corner;

    public Vector2 Size { get; } = size;

    /// <summary>Left, bottom, right, top in pixels.</summary>
    public Vector4 Border { get; init; }

    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>Lower left and upper right in the texture, 0 to 1.</summary>
    public Vector4 Uv { get; } = new(
        corner.X / texture.Width, corner.Y / texture.Height, (corner.X + size.X) / texture.Width, (corner.Y + size.Y) / texture.Height);

    public Sprite(Texture texture) : this(texture, Vector2.Zero, new Vector2(texture.Width, texture.Height)) { }
}
