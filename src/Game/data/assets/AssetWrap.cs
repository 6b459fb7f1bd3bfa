namespace GameLoad;

/// <summary>An open bundle and the number of its users.</summary>
public abstract class AssetWrap
{
    /// <summary>Called in order with this handle when the content has loaded.</summary>
    public List<Action<AssetWrap>> OnLoaded { get; } = [];

    public LoadState LoadState { get; set; } = LoadState.Initialized;

    public LoadType LoadType { get; private set; }

    public UnloadType UnloadType { get; private set; }

    public AssetType AssetType { get; private set; }

    public int ReferencedCount { get; set; }

    public string AssetPathWithExtension { get; private set; } = "";

    public string AssetLoadPath { get; private set; } = "";

    public Bundle? AssetBundle { get; set; }

    /// <summary>Loads the content over several frames.</summary>
    public abstract IEnumerator<Wait> AsyncLoadRequest();

    public abstract void LoadRequest();

    public abstract void UnloadHandle();

    public abstract float LoadingProgress { get; }

    public abstract Asset? GetAsset(string name);

    public abstract Asset? GetMainAsset();

    public abstract Asset[]? GetAllAsset();

    public void Init(AssetPathWrap path)
    {
        AssetType = path.assetType;
        AssetPathWithExtension = path.assetNameWithExtension;
        AssetLoadPath = path.assetLoadPath;
        (LoadType, UnloadType) = path.assetType switch
        {
            AssetType.Manifest or AssetType.Assembly or AssetType.Lua or AssetType.Config or AssetType.UIPrefab =>
                (LoadType.Sync, UnloadType.False),
            AssetType.FontSystem or AssetType.FontBitmap or AssetType.Shader or AssetType.UISprite or AssetType.UITexture =>
                (LoadType.Sync, UnloadType.True),
            _ => (LoadType.Async, UnloadType.False),
        };
    }
}
