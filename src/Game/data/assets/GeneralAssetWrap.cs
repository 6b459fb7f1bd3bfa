namespace GameLoad;

/// <summary>A bundle of objects, found by index or name.</summary>
public sealed class GeneralAssetWrap : AssetWrap
{
    private readonly Dictionary<string, int> _IndexDict = [];
    private BundleLoading? _Request;
    private Asset[]? _Assets;
    private Asset? _MainAsset;

    public override float LoadingProgress => _Request?.Progress ?? 1;

    public override IEnumerator<Wait> AsyncLoadRequest()
    {
        var request = _Request = AssetBundle!.LoadAllInBackground();
        yield return Wait.Until(request);
        // The handle was released meanwhile, so the assets aren't stored.
        if (_Request != request) yield break;
        Store(request.Assets);
        _Request = null;
    }

    public override void LoadRequest() => Store(AssetBundle!.LoadAll());

    public override void UnloadHandle()
    {
        _Request = null;
        _Assets = null;
        _MainAsset = null;
        _IndexDict.Clear();
    }

    public override Asset? GetAsset(string name) => _IndexDict.TryGetValue(name, out var at) ? _Assets![at].IfExists() : null;

    public override Asset? GetMainAsset() => _MainAsset.IfExists();

    public override Asset[]? GetAllAsset() => _Assets;

    private void Store(Asset[] assets)
    {
        _Assets = assets;
        _MainAsset = AssetBundle!.MainAsset;
        for (var i = 0; i < assets.Length; i++) _IndexDict[assets[i].Name] = i;
    }
}
