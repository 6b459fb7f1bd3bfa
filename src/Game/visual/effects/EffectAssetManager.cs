namespace MORV.EntityExt;

/// <summary>The pictures of effects: loaded once, lent out and returned.</summary>
public sealed class EffectAssetManager : Singleton<EffectAssetManager>
{
    private readonly HandleCache<EffectAssetWrap, Template> effects =
        new(AssetType.Effect, "【Effect Load Error】==> Effect Asset(");

    /// <summary>The parent of idle pictures.</summary>
    public SceneObject AssetCacheRoot { get; } = new("_Effect_Asset_Cache") { SurvivesSceneChange = true };

    /// <summary>The level of detail, from 0 for no effects at all to 4. A change also affects running effects.</summary>
    public int AssetLevel
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            effects.ForgetDestroyed();
            foreach (var effect in effects.All) effect.SetLevel(value);
        }
    } = 4;

    /// <summary>The callback's receiver must return the handle. Without such an effect the callback is never called.</summary>
    public void GetEffectAsset(int id, Action<EffectAssetWrap> callback) => effects.Get(id, callback);

    public void ReclaimEffectAsset(EffectAssetWrap effect) => effects.Reclaim(effect);

    /// <summary>
    /// Preloads the listed effects for the next scene, and frees all other idle ones except the shadow
    /// and two that are always kept.
    /// </summary>
    public void PreloadEffect(List<int>? listPreload) => effects.Preload(listPreload, [2, 5, 6]);
}
