namespace Engine;

[ForScripts]
public enum ImageMode
{
    Simple,
    /// <summary>The sprite's borders keep their size; its middle stretches.</summary>
    Sliced,
    /// <summary>The sprite's middle repeats.</summary>
    Tiled,
    /// <summary>Only a part is shown, as in a bar or a clock.</summary>
    Filled,
}

[ForScripts]
public enum FillKind
{
    Horizontal,
    Vertical,
    Radial,
}

/// <summary>A sprite, or plain colour without one. A pixel of the sprite is a unit.</summary>
[ForScripts]
public partial class UiImage : UiGraphic, ISized
{
    private Sprite? sprite;
    private ImageMode mode;
    private FillKind fill;
    private float fillAmount = 1;
    private bool fillsBackwards;
    private bool keepsAspect;
    private bool fillsMiddle = true;

    [Stored]
    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value) return;
            sprite = value;
            Redraw();
            UiLayout.Changed(Object);
        }
    }

    [Stored]
    public ImageMode Mode
    {
        get => mode;
        set
        {
            if (mode == value) return;
            mode = value;
            Redraw();
            UiLayout.Changed(Object);
        }
    }

    [Stored]
    public FillKind Fill
    {
        get => fill;
        set => Change(ref fill, value);
    }

    /// <summary>The visible part of a filled image, 0 to 1.</summary>
    [Stored]
    public float FillAmount
    {
        get => fillAmount;
        set => Change(ref fillAmount, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1));
    }

    /// <summary>Fills from the right, from above, or counterclockwise.</summary>
    [Stored]
    public bool FillsBackwards
    {
        get => fillsBackwards;
        set => Change(ref fillsBackwards, value);
    }

    /// <summary>Keeps the sprite's proportions in a simple image, which is then as large as the rectangle allows.</summary>
    [Stored]
    public bool KeepsAspect
    {
        get => keepsAspect;
        set => Change(ref keepsAspect, value);
    }

    /// <summary>Whether a sliced image has a middle; otherwise it is only a frame.</summary>
    [Stored]
    public bool FillsMiddle
    {
        get => fillsMiddle;
        set => Change(ref fillsMiddle, value);
    }

    public override Texture? Texture => sprite.IfExists()?.Texture.IfExists();

    /// <summary>Sets the element to the sprite's size.</summary>
    public void TakeSpriteSize()
    {
        if (sprite.Exists()) Rect.Size = sprite.Size;
    }

    public AxisSizes SizesAlong(int axis)
    {
        if (!sprite.Exists()) return new AxisSizes();
        var borders = axis == 0 ? sprite.Border.X + sprite.Border.Z : sprite.Border.Y + sprite.Border.W;
        return new AxisSizes(0, mode is ImageMode.Sliced or ImageMode.Tiled ? borders : sprite.Size[axis]);
    }

    protected override void FillMesh(UiMesh mesh)
    {
        var shape = new ImageShape(Rect.Min, Rect.Max, sprite.IfExists(), Color.ToBytes());
        if (keepsAspect && mode is ImageMode.Simple or ImageMode.Filled) shape = shape.KeepingAspect();
        switch (mode)
        {
            case ImageMode.Sliced: shape.AddSlices(mesh, fillsMiddle); break;
            case ImageMode.Tiled: shape.AddTiles(mesh); break;
            case ImageMode.Filled when fill == FillKind.Radial: shape.AddClock(mesh, fillAmount, fillsBackwards); break;
            case ImageMode.Filled: shape.AddBar(mesh, fill == FillKind.Horizontal ? 0 : 1, fillAmount, fillsBackwards); break;
            default: shape.AddWhole(mesh); break;
        }
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Redraw();
    }
}
