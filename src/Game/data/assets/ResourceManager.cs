using System.Globalization;

namespace GameLoad;

/// <summary>The access to all assets. A request names a type and a name, and every load must be matched by an unload.</summary>
public sealed class ResourceManager : Singleton<ResourceManager>
{
    /// <summary>The number of scene changes within one engine scene after which unused assets are freed.</summary>
    public const int MAX_KEEP_SCENE_LOADING = 6;

    private static readonly (string Folder, AssetType Type)[] TemplateNeeds =
    [
        (ResURL.DIR_FONT_SYS, AssetType.FontSystem), (ResURL.DIR_FONT_BITMAP, AssetType.FontBitmap),
        (ResURL.DIR_UI_SPRITES, AssetType.UISprite), (ResURL.DIR_UI_TEXTURES, AssetType.UITexture),
        (ResURL.DIR_SHADER, AssetType.Shader),
    ];

    /// <summary>For each type, the folders whose bundles are loaded first, in the order in which they are searched.</summary>
    private static readonly Dictionary<AssetType, (string Folder, AssetType Type)[]> Needs = new()
    {
        [AssetType.UIPrefab] = TemplateNeeds,
        [AssetType.PrefabOther] = [.. TemplateNeeds, (ResURL.DIR_MODEL_MAT, AssetType.ModelMat)],
        [AssetType.Effect] = [(ResURL.DIR_SHADER, AssetType.Shader)],
        [AssetType.ModelMat] = [(ResURL.DIR_SHADER, AssetType.Shader)],
        [AssetType.Scene] = [(ResURL.DIR_SHADER, AssetType.Shader)],
    };

    private readonly Dictionary<(AssetType, string), AssetPathWrap> _AssetPath = [];
    private readonly Dictionary<(AssetType, int), string> _AssetNameTable1 = [];
    private readonly Dictionary<(AssetType, string), string> _AssetNameTable2 = [];
    private AssetManager? _AssetManager;
    private BundleManifest? _Manifest;
    private int keepSceneLoadingCount;

    /// <summary>Reads the manifest, so the file lists must be loaded before.</summary>
    public ResourceManager() => Start();

    public AssetManager GetAssetManager() => _AssetManager.IfExists() ?? Start();

    public void LoadAsset(AssetType assetType, string assetName, Action? onLoaded) =>
        GetAssetManager().LoadAsset(GetAssetPathWrap(assetType, assetName), onLoaded is null ? null : _ => onLoaded());

    /// <summary>Loads a bundle and passes on its main asset; null if that is of another type.</summary>
    public void LoadAsset<T>(AssetType assetType, string assetName, Action<T?>? onLoaded) where T : class =>
        GetAssetManager().LoadAsset(GetAssetPathWrap(assetType, assetName),
            onLoaded is null ? null : h => onLoaded(h.GetMainAsset() as T));

    public void LoadAssets<T>(AssetType assetType, string assetName, Action<T[]?>? onLoaded) where T : class =>
        GetAssetManager().LoadAsset(GetAssetPathWrap(assetType, assetName),
            onLoaded is null ? null : h => onLoaded(h.GetAllAsset()?.OfType<T>().ToArray()));

    public void LoadSprite<T>(string assetName, string spriteName, Action<T?>? onLoaded) where T : class =>
        GetAssetManager().LoadAsset(GetAssetPathWrap(AssetType.UISprite, assetName),
            onLoaded is null ? null : h => onLoaded(h.GetAsset(spriteName) as T));

    /// <summary>Whether a scene's file is complete. Check it before leaving the current scene.</summary>
    public bool CanLoadScene(string rawName) =>
        GetAssetManager().IsSceneSound(GetAssetPathWrap(AssetType.Scene, GetAssetName(AssetType.Scene, rawName)));

    /// <summary>Replaces the current scene; the callback follows when the new one has loaded.</summary>
    public void LoadScene(string assetName, string sceneName, Action? onLoaded) =>
        GetAssetManager().LoadScene(GetAssetPathWrap(AssetType.Scene, assetName), sceneName,
            onLoaded is null ? null : _ => onLoaded());

    public T? GetLoadedAsset<T>(AssetType assetType, string assetName) where T : class =>
        GetAssetManager().GetLoadedAsset(GetAssetPathWrap(assetType, assetName)) as T;

    public T? GetLoadedSprite<T>(string assetName, string spriteName) where T : class =>
        GetAssetManager().GetLoadedAsset(GetAssetPathWrap(AssetType.UISprite, assetName), spriteName) as T;

    public T[]? GetLoadedAssets<T>(AssetType assetType, string assetName) where T : class =>
        GetAssetManager().GetLoadedAssets(GetAssetPathWrap(assetType, assetName))?.OfType<T>().ToArray();

    public float GetLoadingAssetProgress(AssetType assetType, string assetName) =>
        GetAssetManager().GetLoadingProgress(GetAssetPathWrap(assetType, assetName));

    public LoadState GetAssetLoadState(AssetType assetType, string assetName) =>
        GetAssetManager().GetAssetLoadState(GetAssetPathWrap(assetType, assetName));

    public int GetAssetReferencedCount(AssetType assetType, string assetName) =>
        GetAssetManager().GetAssetReferencedCount(GetAssetPathWrap(assetType, assetName));

    /// <summary>Releases so many loads of a bundle and of its dependencies.</summary>
    public void UnloadAsset(AssetType assetType, string assetName, int num = 1) =>
        GetAssetManager().UnloadAsset(GetAssetPathWrap(assetType, assetName), num);

    public string GetAssetName(AssetType assetType, int rawName)
    {
        if (!_AssetNameTable1.TryGetValue((assetType, rawName), out var name))
        {
            name = RawName2AssetName(assetType, rawName.ToString(CultureInfo.InvariantCulture));
            _AssetNameTable1[(assetType, rawName)] = name;
        }
        return name;
    }

    public string GetAssetName(AssetType assetType, string rawName)
    {
        if (!_AssetNameTable2.TryGetValue((assetType, rawName), out var name))
            _AssetNameTable2[(assetType, rawName)] = name = RawName2AssetName(assetType, rawName);
        return name;
    }

    /// <summary>Whether a file list names the asset. A missing one is logged; loading it would throw.</summary>
    public bool IsKnown(AssetType assetType, string assetName)
    {
        try
        {
            GetAssetPathWrap(assetType, assetName);
            return true;
        }
        catch (ArgumentException)
        {
            return false;
        }
    }

    public AssetPathWrap GetAssetPathWrap(AssetType assetType, string assetName)
    {
        if (_AssetPath.TryGetValue((assetType, assetName), out var path)) return path;
        var key = (assetType == AssetType.Manifest ? assetName : assetName + ResURL.AB_EXTENSION).ToLowerInvariant();
        var tagged = ResURL.GetMd5Path(key);
        if (tagged.Length == 0) throw new ArgumentException($"No file list knows {key}.");
        return _AssetPath[(assetType, assetName)] = new AssetPathWrap
        {
            assetType = assetType,
            assetName = assetName,
            assetNameWithExtension = tagged,
            assetLoadPath = ResURL.GetABFullPath(tagged, false, false),
            dependencies = GetDependencies(assetType, tagged),
        };
    }

    /// <summary>Frees unused assets at every change to another engine scene, and at some changes within one.</summary>
    public void PreLoadingScene(bool needLoadScene)
    {
        if (!needLoadScene && ++keepSceneLoadingCount % MAX_KEEP_SCENE_LOADING != 0) return;
        keepSceneLoadingCount = 0;
        Bundle.SweepUnused();
        GameLogManager.Instance.Log(GameLogDefine.Default, "Unload unused assets");
    }

    private static string RawName2AssetName(AssetType assetType, string rawName) => assetType switch
    {
        AssetType.FontSystem => ResURL.DIR_FONT_SYS + "/" + rawName,
        AssetType.FontBitmap => ResURL.DIR_FONT_BITMAP + "/" + rawName,
        AssetType.StoryScript => ResURL.DIR_STORY + "/" + rawName,
        AssetType.Music => ResURL.DIR_MUSIC + "/" + rawName,
        AssetType.UISprite => ResURL.DIR_UI_SPRITES + "/" + rawName,
        AssetType.Effect => ResURL.DIR_EFFECT_PREFAB + "/" + rawName,
        AssetType.Model => ResURL.DIR_MODEL_PREFAB + "/" + rawName,
        AssetType.ModelSkin => ResURL.DIR_MODEL_SKIN + "/s_" + rawName,
        AssetType.ModelMat => ResURL.DIR_MODEL_MAT + "/m_" + rawName,
        AssetType.Scene => ResURL.DIR_SCENE + "/" + rawName,
        AssetType.SceneSkybox => ResURL.DIR_SCENE_SKYBOX + "/" + rawName,
        AssetType.SceneLightmap => ResURL.DIR_SCENE_LIGHTMAP + "/" + rawName,
        >= AssetType.Manifest and <= AssetType.SceneLightmap => rawName,
        _ => "",
    };

    private AssetPathWrap?[]? GetDependencies(AssetType assetType, string taggedName)
    {
        if (_Manifest is null || !Needs.TryGetValue(assetType, out var kinds)) return null;
        var names = _Manifest.GetAllDependencies(taggedName);
        return names.Length == 0 ? null : Array.ConvertAll(names, name => Classify(name, kinds));
    }

    private static AssetPathWrap? Classify(string taggedName, (string Folder, AssetType Type)[] kinds)
    {
        foreach (var (folder, type) in kinds)
        {
            if (!taggedName.Contains(folder.ToLowerInvariant())) continue;
            return new AssetPathWrap
            {
                assetType = type,
                assetNameWithExtension = taggedName,
                assetLoadPath = ResURL.GetABFullPath(taggedName, false, false),
            };
        }
        return null;
    }

    private AssetManager Start()
    {
        _Manifest = null;
        _AssetPath.Clear();
        // Read first: it throws without file lists, and no incomplete manager may remain.
        var manifest = GetAssetPathWrap(AssetType.Manifest, ResURL.MANIFEST_FILE_NAME);
        _AssetManager = new SceneObject("AssetManager") { SurvivesSceneChange = true }.Add<AssetManager>();
        _AssetManager.LoadAsset(manifest, handle => _Manifest = handle.GetMainAsset() as BundleManifest);
        return _AssetManager;
    }
}
