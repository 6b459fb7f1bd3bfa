namespace MORV.EntityExt;

/// <summary>Models, skins and materials of entities: loaded once, lent out and returned.</summary>
public sealed partial class AvatarAssetsManager : Singleton<AvatarAssetsManager>
{
    private readonly HandleCache<AvatarAssetModelWrap, Template> models =
        new(AssetType.Model, "【Avatar Model Load Error】==> Model Asset(");
    private readonly HandleCache<AvatarAssetSkinWrap, Mesh> skins =
        new(AssetType.ModelSkin, "【Avatar Skin Load Error】==> Skin Asset(");
    private readonly HandleCache<AvatarAssetMatWrap, Material> materials =
        new(AssetType.ModelMat, "【Avatar Mat Load Error】==> Mat Asset(");

    /// <summary>The parent of idle models.</summary>
    public SceneObject AssetRoot { get; set; } = new("_Avatar_Asset_Cache") { SurvivesSceneChange = true };

    /// <summary>Whether requests for a model and a material are answered at once.</summary>
    public bool HasLoaded(int model, int material) => models.HasLoaded(model) && materials.HasLoaded(material);

    /// <summary>The callback's receiver must return the handle. Without such an asset the callback is never called.</summary>
    public void GetModelAsset(int id, Action<AvatarAssetModelWrap> callback) => models.Get(id, callback);

    public void GetSkinAsset(int id, Action<AvatarAssetSkinWrap> callback) => skins.Get(id, callback);

    public void GetMatAsset(int id, Action<AvatarAssetMatWrap> callback) => materials.Get(id, callback);

    public void ReclaimModelAsset(AvatarAssetModelWrap? model)
    {
        if (model is not null) models.Reclaim(model);
    }

    public void ReclaimSkinAsset(AvatarAssetSkinWrap? skin)
    {
        if (skin is not null) skins.Reclaim(skin);
    }

    public void ReclaimMatAsset(AvatarAssetMatWrap? mat)
    {
        if (mat is not null) materials.Reclaim(mat);
    }

    /// <summary>Preloads the listed models for the next scene, and frees all other idle ones.</summary>
    public void PreloadModel(List<int>? listPreload) => models.Preload(listPreload);

    public void PreloadSkin(List<int>? listPreload)
    {
        ClearCombineSkinAsset();
        skins.Preload(listPreload);
    }

    public void PreloadMat(List<int>? listPreload) => materials.Preload(listPreload);

    /// <summary>
    /// Chooses the transparent shader, the one that is visible through walls, or the normal one, and
    /// sets the light on the material.
    /// </summary>
    public static void SetShader(
        Material? mat, bool focusLit, bool focusPerspective, bool focusTransparent, float transparentAlpha)
    {
        if (mat is null) return;
        var shaders = ShaderManager.Instance;
        // First, since a material that is already transparent takes no other alpha.
        shaders.SetCharacterShader(mat);
        if (focusTransparent) shaders.SetCharacterTransparentShader(mat, transparentAlpha);
        else if (focusPerspective) shaders.SetCharacterPrespectiveShader(mat);
        shaders.SetCharacterSimpleKeyword(mat, focusLit);
    }
}
