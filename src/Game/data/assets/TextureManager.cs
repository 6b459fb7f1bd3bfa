namespace GameLoad;

/// <summary>
/// Shows whole textures. Each element holds a reference to its texture, until it gets another one or <see cref="Clear"/> finds it
/// hidden or destroyed.
/// </summary>
[ForScripts]
public sealed class TextureManager : AssetHolder<TextureManager>
{
    private readonly Dictionary<Component, string> _componentPathDic = [];
    private Texture? _DieBurnTex;

    public void SetTexture(UiRawImage? image, string? path)
    {
        if (!image.Exists() || string.IsNullOrEmpty(path)) return;
        image.Picture = Load(image, path);
    }

    /// <summary>Changes the renderer's own copy of its material.</summary>
    public void SetMeshRendererTexture(MeshRenderer? render, string? path)
    {
        if (!render.Exists() || render.Material is not { } material || string.IsNullOrEmpty(path)) return;
        material.MainTexture = Load(render, path);
    }

    /// <summary>Shows an empty picture until a camera's picture replaces it.</summary>
    public void SetRenderTexture(UiRawImage? image) => SetTexture(image, "UI/RenderTexture");

    /// <summary>The mask with which dead entities dissolve.</summary>
    public Texture? GetDieBurnTex() => _DieBurnTex.IfExists() ?? (_DieBurnTex = BuiltIn.Load<Texture>("Textures/xiaorong_mask"));

    /// <summary>A texture for a camera to draw into. The caller must return or destroy it.</summary>
    public RenderTexture CreateRenderTexture(int width, int height) =>
        RenderTexture.Borrow(width, height, hasDepth: true, smoothEdges: true);

    /// <summary>Releases the textures of hidden and destroyed elements.</summary>
    public void Clear()
    {
        foreach (var (component, path) in _componentPathDic)
            if ((component.IsDestroyed || !component.Object.ActiveInScene) && _componentPathDic.Remove(component)) Release(path);
    }

    /// <summary>
    /// Loads a texture for an element before the call returns. A missing one is logged and null: loading it would throw, and stop
    /// the panel that shows it.
    /// </summary>
    private Texture? Load(Component component, string path)
    {
        if (!Assets.IsKnown(AssetType.UITexture, path)) return null;
        Assets.LoadAsset(AssetType.UITexture, path, null);
        // Released after the load, so that a texture that stays in use isn't unloaded in between.
        if (_componentPathDic.TryGetValue(component, out var last)) Release(last);
        _componentPathDic[component] = path;
        return Assets.GetLoadedAsset<Texture>(AssetType.UITexture, path);
    }

    private void Release(string path) => Assets.UnloadAsset(AssetType.UITexture, path);
}
