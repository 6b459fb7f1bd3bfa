namespace MORV.EntityExt;

/// <summary>The pictures of effects: loaded once, lent out and taken back.</summary>
public sealed class EffectAssetManager : Singleton<EffectAssetManager>
{
    private readonly HandleCache<EffectAssetWrap, Template> effects =
        new(AssetType.Effect, "【Effect Load Error】==> Effect Asset(");

    /// <summary>Idle ones hang here.</summary>
    public SceneObject AssetCacheRoot { get; } = new("_Effect_Asset_Cache") { SurvivesSceneChange = true };

    /// <summary>How rich they are, from 0, at which nothing shows, to 4. A change reaches those that play.</summary>
    public int AssetLevel
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var effect in effects.All) effect.SetLevel(value);
        }
    } = 4;

    /// <summary>The receiver has to give the handle back. The callback isn't called if there is no such effect.</summary>
    public void GetEffectAsset(int id, Action<EffectAssetWrap> callback) => effects.Get(id, callback);

    public void ReclaimEffectAsset(EffectAssetWrap effect) => effects.Reclaim(effect);

    /// <summary>
    /// What the coming scene shows; all else that is idle goes, but for the shadow and two that are always at hand.
    /// </summary>
    public void PreloadEffect(List<int>? listPreload) => effects.Preload(listPreload, [2, 5, 6]);
}
