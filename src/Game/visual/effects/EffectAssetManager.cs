namespace MORV.EntityExt;

/// <summary>The pictures of effects: loaded once, lent out and taken back.</summary>
public sealed class EffectAssetManager : Singleton<EffectAssetManager>
{
    // Gap: they are loaded.

    /// <summary>1 to 4: how rich they are.</summary>
    public int AssetLevel { get; set; } = 4;

    /// <summary>What the coming scene shows; all else may go.</summary>
    public void PreloadEffect(List<int>? listPreload) { }
}
