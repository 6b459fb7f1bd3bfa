using System.Numerics;

namespace Engine;

/// <summary>A rectangle of a texture, with borders that a sliced image doesn't stretch.</summary>
[Stored]
[ForScripts]
public sealed partial class Sprite : Asset
{
    [Stored] private Texture texture = null!;
    [Stored] private Vector2 corner;
    [Stored] private Vector2 size;

    public Sprite() { }

    public Sprite(Texture texture) : this(texture, Vector2.Zero, new Vector2(texture.Width, texture.Height)) { }

    public Sprite(Texture texture, Vector2 corner, Vector2 size) =>
        (this.texture, this.corner, this.size) = (texture, corner, size);

    public Texture Texture => texture;

    /// <summary>In pixels from the texture's lower left.</summary>
    public Vector2 Corner => corner;

    public Vector2 Size => size;

    /// <summary>Left, bottom, right, top in pixels.</summary>
    [Stored] public Vector4 Border { get; set; }

    [Stored] public Vector2 Pivot { get; set; } = new(0.5f);

    /// <summary>Lower left and upper right in the texture, 0 to 1.</summary>
    public Vector4 Uv => new(
        corner.X / texture.Width, corner.Y / texture.Height,
        (corner.X + size.X) / texture.Width, (corner.Y + size.Y) / texture.Height);
}
