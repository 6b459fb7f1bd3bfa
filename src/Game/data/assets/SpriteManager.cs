namespace GameLoad;

/// <summary>
/// Shows sprites by their name in the "Icon" table. Each image holds a reference to its sprite's atlas, until it gets a sprite
/// from another atlas or <see cref="Clear"/> finds the image destroyed.
/// </summary>
[ForScripts]
public sealed class SpriteManager : AssetHolder<SpriteManager>
{
    /// <summary>Fewer images are not worth a search for destroyed ones.</summary>
    private const int FewImages = 256;

    private readonly Dictionary<UiImage, string> _imagePathDic = [];

    /// <summary>Atlases of forgotten images, which stay loaded until <see cref="Clear"/>.</summary>
    private readonly HashSet<string> keptAtlases = [];
    private readonly Dictionary<string, Vector2> spritesSize = [];
    private readonly List<UiImage> images = [];
    private readonly List<UiText> texts = [];
    private int mostImages = FewImages;

    /// <summary>Read with the first sprite, since the manager may exist before the tables are loaded.</summary>
    private ConfigSerCsv<ConfigSerDataIcon> IconConfigs => field ??= new ConfigSerCsv<ConfigSerDataIcon>("Icon", true);

    /// <param name="isNativeSize">Whether to set the image to the sprite's size.</param>
    public void SetImage(UiImage? image, string? spriteName, bool isNativeSize)
    {
        if (!image.Exists() || string.IsNullOrEmpty(spriteName)) return;
        if (IconConfigs.Find(spriteName) is not { } row)
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, "can not to get alts for " + spriteName);
            return;
        }
        var atlas = row.Atlas;
        if (!IsPacked(atlas))
        {
            image.Sprite = null;
            return;
        }
        image.Sprite = LoadSprite(atlas, spriteName);
        if (image.Sprite is null)
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default,
                $"================*******ASSET NULL*******{AddressOf(atlas)}:::::{spriteName}");
        }
        else if (isNativeSize) image.TakeSpriteSize();
        // Released after the load, so that an atlas that stays in use isn't unloaded in between.
        if (_imagePathDic.TryGetValue(image, out var last)) Release(last);
        _imagePathDic[image] = atlas;
        if (_imagePathDic.Count <= mostImages) return;
        // In a scene that lasts for hours, thousands of images come and go, such as the faces in the chat.
        ForgetDestroyed();
        mostImages = Math.Max(2 * _imagePathDic.Count, FewImages);
    }

    public void SetImage1(UiImage? image, string? spriteName) => SetImage(image, spriteName, false);

    /// <summary>In pixels; zero for an unknown sprite. The sprite's atlas stays loaded.</summary>
    public Vector2 GetSpriteSize(string? spriteName)
    {
        if (string.IsNullOrEmpty(spriteName)) return Vector2.Zero;
        if (spritesSize.TryGetValue(spriteName, out var size) || IconConfigs.Find(spriteName) is not { } row
            || !IsPacked(row.Atlas)) return size;
        if (LoadSprite(row.Atlas, spriteName) is { } sprite) spritesSize[spriteName] = size = sprite.Size;
        return size;
    }

    public void SetImageGray(UiImage? img, bool gray)
    {
        if (img.Exists()) img.Material = MaterialFor(gray);
    }

    /// <summary>Makes a text grey and half transparent, or restores it.</summary>
    public void SetTextGray(UiText? text, bool gray)
    {
        if (!text.Exists()) return;
        text.Material = MaterialFor(gray);
        text.Color = text.Color with { A = gray ? 0.5f : 1 };
    }

    /// <summary>Changes all images and texts of an object and of its active children.</summary>
    public void SetItemGray(SceneObject? parent, bool gray)
    {
        parent?.GetAllBelow(images);
        parent?.GetAllBelow(texts);
        foreach (var image in images) SetImageGray(image, gray);
        foreach (var text in texts) SetTextGray(text, gray);
        images.Clear();
        texts.Clear();
    }

    /// <summary>Releases the atlases of destroyed images.</summary>
    public void Clear()
    {
        ForgetDestroyed();
        foreach (var atlas in keptAtlases) Release(atlas);
        keptAtlases.Clear();
    }

    private void ForgetDestroyed()
    {
        foreach (var (image, atlas) in _imagePathDic)
            if (image.IsDestroyed && _imagePathDic.Remove(image) && !keptAtlases.Add(atlas)) Release(atlas);
    }

    private static Material? MaterialFor(bool gray) => gray ? MaterialManager.Instance.GetMaterial("") : null;

    private string AddressOf(string atlas) => Assets.GetAssetName(AssetType.UISprite, atlas);

    /// <summary>A missing atlas is logged. Loading it would throw, and stop the panel that shows the sprite.</summary>
    private bool IsPacked(string atlas) => Assets.IsKnown(AssetType.UISprite, AddressOf(atlas));

    /// <summary>Atlases load before the call returns.</summary>
    private Sprite? LoadSprite(string atlas, string spriteName)
    {
        Assets.LoadAsset(AssetType.UISprite, AddressOf(atlas), null);
        return Assets.GetLoadedSprite<Sprite>(AddressOf(atlas), spriteName);
    }

    private void Release(string atlas) => Assets.UnloadAsset(AssetType.UISprite, AddressOf(atlas));
}
