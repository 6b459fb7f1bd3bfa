namespace GameLoad;

/// <summary>
/// Shows whole textures. Each element holds its texture once, until it gets another or <see cref="Clear"/> finds it hidden or gone.
/// </summary>
[ForScripts]
public sealed class TextureManager : AssetHolder<TextureManager>
{
    private readonly Dictionary<Component, string> _componentPathDic = [];
    private Texture? _DieBurnTex;

    public void SetTexture(UiRawImage? image, string? path)
    {
        if (!image.Exists() || string.IsNullOrEmpty(path)) return;
        image.Picture = Load(path);
        Hold(image, path);
    }

    /// <summary>On the renderer's own copy of its material.</summary>
    public void SetMeshRendererTexture(MeshRenderer? render, string? path)
    {
        if (!render.Exists() || render.Material is not { } material || string.IsNullOrEmpty(path)) return;
        material.MainTexture = Load(path);
        Hold(render, path);
    }

    /// <summary>The empty picture that stands where a camera's will come.</summary>
    public void SetRenderTexture(UiRawImage? image) => SetTexture(image, "UI/RenderTexture");

    /// <summary>The mask by which the dead dissolve.</summary>
    public Texture? GetDieBurnTex() => _DieBurnTex.IfExists() ?? (_DieBurnTex = BuiltIn.Load<Texture>("Textures/xiaorong_mask"));

    /// <summary>A picture for a camera to draw into. It is the caller's.</summary>
    public RenderTexture CreateRenderTexture(int width, int height) => new(width, height) { HasSmoothEdges = true };

    /// <summary>Lets go of the textures of elements that are hidden or no more.</summary>
    public void Clear()
    {
        foreach (var (component, path) in _componentPathDic)
            if ((component.IsDestroyed || !component.Object.ActiveInScene) && _componentPathDic.Remove(component)) Release(path);
    }

    /// <summary>Textures of the interface load inside the call.</summary>
    private Texture? Load(string path)
    {
        Assets.LoadAsset(AssetType.UITexture, path, null);
        return Assets.GetLoadedAsset<Texture>(AssetType.UITexture, path);
    }

    private void Release(string path) => Assets.UnloadAsset(AssetType.UITexture, path);

    /// <summary>After the load, so that a texture that stays is never let go of in between.</summary>
    private void Hold(Component component, string path)
    {
        if (_componentPathDic.TryGetValue(component, out var last)) Release(last);
        _componentPathDic[component] = path;
    }
}
