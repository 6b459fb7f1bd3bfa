namespace Lui;

/// <summary>A text made of built-in sprites, each named after its character. Characters without a sprite are left out.</summary>
public sealed partial class LLabelAtlas : Component
{
    [Stored] public string text = "";

    /// <summary>The folder of the sprites.</summary>
    [Stored] public string path = "";

    private readonly Dictionary<string, Sprite> _spriteMap = [];
    private readonly List<UiImage> _cacheImg = [];

    /// <summary>Shows the text; without a text or a folder, shows nothing.</summary>
    public void reload()
    {
        if (path.Length == 0 || text.Length == 0)
        {
            HideFrom(0);
            return;
        }
        loadTexture();
        render();
    }

    public void loadTexture()
    {
        foreach (var sprite in BuiltIn.LoadFolder<Sprite>(path)) _spriteMap[sprite.Name[(path.Length + 1)..]] = sprite;
    }

    public void render()
    {
        var (rect, size, count) = (Object.GetOrAdd<UiRect>(), Vector2.Zero, 0);
        // Set first, since the images are placed relative to it.
        rect.Pivot = Vector2.Zero;
        foreach (var character in text)
        {
            if (!_spriteMap.TryGetValue(character.ToString(), out var sprite)) continue;
            var image = getCacheImage(count++);
            image.Sprite = sprite;
            image.Rect.Size = sprite.Size;
            image.Object.LocalPosition = new Vector3(size.X, 0, 0);
            size = new Vector2(size.X + sprite.Size.X, Math.Max(size.Y, sprite.Size.Y));
        }
        HideFrom(count);
        rect.Size = size;
    }

    /// <summary>A copy uses the images of its original.</summary>
    protected override void OnCreate()
    {
        foreach (var child in Object.Children)
            if (WidgetPart.Is(child)) _cacheImg.Add(child.Get<UiImage>()!);
    }

    protected override void OnStart() => reload();

    private void HideFrom(int index)
    {
        for (var i = index; i < _cacheImg.Count; i++) _cacheImg[i].Object.Active = false;
    }

    private UiImage getCacheImage(int index)
    {
        if (index == _cacheImg.Count)
        {
            var added = new SceneObject("Character", Object).Add<UiImage>();
            added.Object.Add<WidgetPart>();
            (added.Rect.Pivot, added.Rect.AnchorMin, added.Rect.AnchorMax) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
            _cacheImg.Add(added);
        }
        _cacheImg[index].Object.Active = true;
        return _cacheImg[index];
    }
}
