namespace com.game.uiBase;

/// <summary>Turns an image into a bar: a sliced image is shortened, a filled one shows a part of itself.</summary>
public sealed class SlicedImage
{
    private readonly SceneObject root;
    private readonly UiImage image;
    private readonly Vector2 fullSize;

    public SlicedImage(SceneObject root)
    {
        this.root = root;
        image = root.Get<UiImage>()!;
        fullSize = image.Rect.Size;
    }

    /// <summary>0 to 1.</summary>
    public float fillAmount
    {
        get;
        set
        {
            field = value;
            if (!root.Exists()) return;
            if (image.Mode == ImageMode.Sliced) image.Rect.Size = fullSize with { X = fullSize.X * value };
            else if (image.Mode == ImageMode.Filled) image.FillAmount = value;
        }
    }

    public void SetImage(string spriteName) => SpriteManager.Instance.SetImage(image, spriteName, false);

    public void SetColor(Color color)
    {
        if (root.Exists()) image.Color = color;
    }

    public void SetVisible(bool isVisible) => root.Active = isVisible;
}
