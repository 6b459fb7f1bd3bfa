using System.Numerics;

namespace Engine;

/// <summary>A moved copy in one colour, behind a text or image.</summary>
public sealed partial class UiShadow : UiMeshEffect
{
    private Color color = new(0, 0, 0, 0.5f);
    private Vector2 offset = new(1, -1);

    [Stored]
    public Color Color
    {
        get => color;
        set => Change(ref color, value);
    }

    [Stored]
    public Vector2 Offset
    {
        get => offset;
        set => Change(ref offset, value);
    }

    public override void Modify(UiGraphic graphic, UiMesh mesh) => mesh.AddCopyBehind(mesh.Count, offset, color);
}
