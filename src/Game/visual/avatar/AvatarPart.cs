/*
 * Keeps a mesh and a material in two independent slots, whose loaded contents AvatarModel.Dress
 * reads through Skin and Mat. Set requests both, and each answers by itself, so one can be ready
 * before the other. Flash and shader settings go with the material: they are put on when it is
 * taken and removed before it is reclaimed.
 */
namespace MORV.EntityExt;

/// <summary>One part on a model: a mesh and its material.</summary>
internal sealed class AvatarPart
{
    private readonly AvatarCtrl owner;
    private readonly AvatarSlot<AvatarAssetSkinWrap> skin;
    private readonly AvatarSlot<AvatarAssetMatWrap> material;

    public AvatarPart(AvatarCtrl owner)
    {
        this.owner = owner;
        skin = new(
            static (id, answer) => AvatarAssetsManager.Instance.GetSkinAsset(id, answer),
            static _ => { },
            static handle => AvatarAssetsManager.Instance.ReclaimSkinAsset(handle),
            static handle => AvatarAssetsManager.Instance.ReclaimSkinAsset(handle));
        material = new(
            static (id, answer) => AvatarAssetsManager.Instance.GetMatAsset(id, answer),
            TakeMaterial,
            GiveMaterialBack,
            static handle => AvatarAssetsManager.Instance.ReclaimMatAsset(handle));
    }

    public AvatarFlash Flash { get; } = new();

    public int SkinId => skin.Id;

    /// <summary>
    /// Null while a requested mesh loads, although the slot still holds the old one, so SkinId and
    /// Skin never describe different meshes.
    /// </summary>
    public Mesh? Skin => skin.Current?.Skin;

    public Material? Mat => material.Current?.Mat;

    public bool IsReady => skin.IsReady && material.IsReady;

    /// <summary>Calls back once for the mesh and once for the material.</summary>
    public void Set(int skinId, int matId, Action<bool> answer)
    {
        skin.Set(skinId, answer);
        material.Set(matId, answer);
    }

    /// <summary>
    /// Uses Held instead of Current, so that the old material, kept during a load, also gets
    /// changed settings.
    /// </summary>
    public void SetShader() => owner.SetShader(material.Held?.Mat);

    public void Clear()
    {
        // Ends the flash for good; giving the material back only detaches it, and it would
        // continue on the next one.
        Flash.Stop();
        skin.Clear(0);
        material.Clear(0);
    }

    private void TakeMaterial(AvatarAssetMatWrap handle)
    {
        Flash.MoveTo(handle.Mat);
        SetShader();
    }

    /// <summary>The flash continues when the next material has loaded.</summary>
    private void GiveMaterialBack(AvatarAssetMatWrap handle)
    {
        Flash.MoveTo(null);
        AvatarAssetsManager.SetShader(handle.Mat, false, false, false, 1);
        AvatarAssetsManager.Instance.ReclaimMatAsset(handle);
    }
}
