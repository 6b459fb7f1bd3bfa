using Engine;

namespace GameLoad;

/// <summary>A bundle that holds a scene; loading it replaces the current one.</summary>
public sealed class SceneAssetWrap : AssetWrap
{
    private SceneLoading? _Request;

    public string SceneName { get; set; } = "";

    public override float LoadingProgress => _Request?.Progress ?? 1;

    public override IEnumerator<Wait> AsyncLoadRequest()
    {
        AssetBundle!.LoadAll();
        _Request = Scenes.LoadInBackground(SceneName);
        while (!_Request.IsDone) yield return Wait.NextFrame;
    }

    public override void LoadRequest()
    {
        AssetBundle!.LoadAll();
        Scenes.Load(SceneName);
    }

    public override void UnloadHandle()
    {
        Scenes.Unload(SceneName);
        _Request = null;
    }

    public override Asset? GetAsset(string name) => null;

    public override Asset? GetMainAsset() => null;

    public override Asset[]? GetAllAsset() => null;
}
