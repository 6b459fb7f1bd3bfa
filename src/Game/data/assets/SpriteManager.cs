namespace GameLoad;

/// <summary>
/// Shows sprites by their name in the "Icon" table. Each image holds the atlas of its sprite once, until another sprite comes from
/// elsewhere or <see cref="Clear"/> finds the image gone.
/// </summary>
[ForScripts]
public sealed class SpriteManager : AssetHolder<SpriteManager>
{
    private readonly Dictionary<UiImage, string> _imagePathDic = [];
    private readonly Dictionary<string, Vector2> spritesSize = [];
    private readonly List<UiImage> images = [];
    private readonly List<UiText> texts = [];

    /// <summary>Opened with the first sprite: the manager itself may be there before the tables.</summary>
    private ConfigSerCsv<ConfigSerDataIcon> IconConfigs => field ??= new ConfigSerCsv<ConfigSerDataIcon>("Icon", true);

    /// <param name="isNativeSize">Makes the image as large as the sprite.</param>
    public void SetImage(UiImage? image, string? spriteName, bool isNativeSize)
    {
        if (!image.Exists() || string.IsNullOrEmpty(spriteName)) return;
        if (IconConfigs.Find(spriteName) is not { } row)
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, "can not to get alts for " + spriteName);
            return;
        }
        var atlas = row.Atlas;
        image.Sprite = LoadSprite(atlas, spriteName);
        if (image.Sprite is null)
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"================*******ASSET NULL*******{AddressOf(atlas)}:::::{spriteName}");
        else if (isNativeSize) image.TakeSpriteSize();
        // Only now, so that an atlas that stays in use is never let go of in between.
        if (_imagePathDic.TryGetValue(image, out var last)) Release(last);
        _imagePathDic[image] = atlas;
    }

    public void SetImage1(UiImage? image, string? spriteName) => SetImage(image, spriteName, false);

    /// <summary>In pixels; zero for a sprite that is not there. Its atlas stays loaded from now on.</summary>
    public Vector2 GetSpriteSize(string? spriteName)
    {
        if (string.IsNullOrEmpty(spriteName)) return Vector2.Zero;
        if (spritesSize.TryGetValue(spriteName, out var size) || IconConfigs.Find(spriteName) is not { } row) return size;
        if (LoadSprite(row.Atlas, spriteName) is { } sprite) spritesSize[spriteName] = size = sprite.Size;
        return size;
    }

    public void SetImageGray(UiImage? img, bool gray)
    {
        if (img.Exists()) img.Material = MaterialFor(gray);
    }

    /// <summary>A grey text is half see-through too.</summary>
    public void SetTextGray(UiText? text, bool gray)
    {
        if (!text.Exists()) return;
        text.Material = MaterialFor(gray);
        text.Color = text.Color with { A = gray ? 0.5f : 1 };
    }

    /// <summary>Every image and text of an object and of the active ones below it.</summary>
    public void SetItemGray(SceneObject? parent, bool gray)
    {
        parent?.GetAllBelow(images);
        parent?.GetAllBelow(texts);
        foreach (var image in images) SetImageGray(image, gray);
        foreach (var text in texts) SetTextGray(text, gray);
        images.Clear();
        texts.Clear();
    }

    /// <summary>Lets go of the atlases of images that are no more.</summary>
    public void Clear()
    {
        foreach (var (image, atlas) in _imagePathDic)
            if (image.IsDestroyed && _imagePathDic.Remove(image)) Release(atlas);
    }

    private static Material? MaterialFor(bool gray) => gray ? MaterialManager.Instance.GetMaterial("") : null;

    private string AddressOf(string atlas) => Assets.GetAssetName(AssetType.UISprite, atlas);

    /// <summary>Atlases load inside the call.</summary>
    private Sprite? LoadSprite(string atlas, string spriteName)
    {
        Assets.LoadAsset(AssetType.UISprite, AddressOf(atlas), null);
        return Assets.GetLoadedSprite<Sprite>(AddressOf(atlas), spriteName);
    }

    private void Release(string atlas) => Assets.UnloadAsset(AssetType.UISprite, AddressOf(atlas));
}
