namespace GameLoad;

/// <summary>A bundle with a scene. Loading the scene replaces the current one.</summary>
public sealed class SceneAssetWrap : AssetWrap
{
    private SceneLoading? _Request;

    public string SceneName { get; set; } = "";

    public override float LoadingProgress => LoadState == LoadState.Loaded ? 1 : _Request?.Progress ?? 0;

    public override IEnumerator<Wait> AsyncLoadRequest()
    {
        yield return Wait.Until(AssetBundle!.LoadAllInBackground());
        // The handle was released meanwhile, so its bundle is closed and the current scene stays.
        if (AssetBundle is null) yield break;
        var request = _Request = Scenes.LoadInBackground(SceneName);
        while (!request.IsDone) yield return Wait.NextFrame;
    }

    public override void LoadRequest()
    {
        AssetBundle!.LoadAll();
        Scenes.Load(SceneName);
    }

    public override void UnloadHandle()
    {
        _Request?.GiveUp();
        _Request = null;
        Scenes.Unload(SceneName);
    }

    public override Asset? GetAsset(string name) => null;

    public override Asset? GetMainAsset() => null;

    public override Asset[]? GetAllAsset() => null;
}
