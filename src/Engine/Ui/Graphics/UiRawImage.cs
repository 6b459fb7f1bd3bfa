using System.Numerics;

namespace Engine;

/// <summary>Shows a whole texture or a part of it.</summary>
[ForScripts]
public partial class UiRawImage : UiGraphic
{
    private Texture? picture;
    private Vector4 window = new(0, 0, 1, 1);

    [Stored]
    public Texture? Picture
    {
        get => picture;
        set
        {
            if (picture == value) return;
            picture = value;
            Redraw();
        }
    }

    /// <summary>
    /// Lower left corner and size of the visible part, in fractions of the texture; a repeating texture can be scrolled by
    /// changing it.
    /// </summary>
    [Stored]
    public Vector4 Window
    {
        get => window;
        set
        {
            if (window == value) return;
            window = value;
            Redraw();
        }
    }

    public override Texture? Texture => picture.IfExists();

    protected override void FillMesh(UiMesh mesh) => mesh.AddQuad(
        Rect.Min, Rect.Max, new Vector4(window.X, window.Y, window.X + window.Z, window.Y + window.W), Color.ToBytes());
}
