using System.Numerics;

namespace Engine;

/// <summary>An outline around the letters of a text, or around an image.</summary>
public sealed partial class UiOutline : UiMeshEffect
{
    private Color color = new(0, 0, 0, 0.8f);
    private float width = 1.5f;

    [Stored]
    public Color Color
    {
        get => color;
        set => Change(ref color, value);
    }

    /// <summary>Only for images: the outline of letters depends on their size.</summary>
    [Stored]
    public float Width
    {
        get => width;
        set => Change(ref width, value);
    }

    public override void Modify(UiGraphic graphic, UiMesh mesh)
    {
        // The atlas contains the outlines of letters, which need no further corners.
        if (graphic is UiText) return;
        var count = mesh.Count;
        for (var corner = 0; corner < 4; corner++)
            mesh.AddCopyBehind(count, new Vector2(corner % 2 * 2 - 1, corner / 2 * 2 - 1) * width, color);
    }
}
