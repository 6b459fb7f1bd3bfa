namespace MORV.EntityExt;

/// <summary>Models, skins and materials of figures: loaded once, lent out and taken back.</summary>
public sealed class AvatarAssetsManager : Singleton<AvatarAssetsManager>
{
    // Gap: they are loaded.

    /// <summary>What the coming scene shows; all else may go.</summary>
    public void PreloadModel(List<int>? listPreload) { }

    public void PreloadSkin(List<int>? listPreload) { }

    public void PreloadMat(List<int>? listPreload) { }
}
