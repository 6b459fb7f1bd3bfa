using System.Numerics;

namespace Engine;

/// <summary>A moved copy in one colour behind a text or image.</summary>
public sealed partial class UiShadow : Component, IMeshModifier
{
    private Color color = new(0, 0, 0, 0.5f);
    private Vector2 offset = new(1, -1);

    [Stored]
    public Color Color
    {
        get => color;
        set
        {
            color = value;
            if (IsRunning) Get<UiGraphic>()?.Redraw();
        }
    }

    [Stored]
    public Vector2 Offset
    {
        get => offset;
        set
        {
            offset = value;
            if (IsRunning) Get<UiGraphic>()?.Redraw();
        }
    }

    public void Modify(UiGraphic graphic, UiMesh mesh) => mesh.AddCopyBehind(mesh.Count, offset, color);

    protected override void OnEnable() => Get<UiGraphic>()?.Redraw();

    protected override void OnDisable() => Get<UiGraphic>()?.Redraw();
}
