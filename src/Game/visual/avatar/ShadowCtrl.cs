/*
 * Borrows a shadow picture from the `EffectAssetManager` and returns it on dispose. `OnReset` must
 * come before `InitShadow`, which otherwise requests nothing; the picture arrives in `Take`, which
 * attaches it to the entity and applies the visibility. A new value of `IsVisible` shows only
 * after the next `SetShadowVisible`.
 */
namespace MORV.EntityExt;

/// <summary>The simple shadow, for settings without real-time shadows.</summary>
public sealed class ShadowCtrl : EntityCtrlBase
{
    private const int ShadowEffectID = 2;

    private readonly Action<EffectAssetWrap> take;
    private EffectAssetWrap? ShadowEffect;
    private bool isActive;

    public ShadowCtrl() => take = Take;

    public bool IsVisible { get; set; }

    public override void OnReset() => isActive = IsVisible = true;

    public override void OnUpdate(float deltaTime) { }

    public override void OnDispose()
    {
        isActive = false;
        if (ShadowEffect is not { } old) return;
        ShadowEffect = null;
        EffectAssetManager.Instance.ReclaimEffectAsset(old);
    }

    public void InitShadow()
    {
        if (isActive && Entity.IsShadow && ShadowEffect is null) EffectAssetManager.Instance.GetEffectAsset(ShadowEffectID, take);
    }

    /// <summary>Shows or hides the shadow, depending on the settings. An entity without a visible model has none.</summary>
    public void SetShadowVisible()
    {
        if (ShadowEffect is null) return;
        // A missing `AvatarCtrl` counts as a wanted model.
        ShadowEffect.SceneObject.Active = IsVisible && Entity.AvatarCtrl is not { IsModelWanted: false };
        if (GameQualityManager.Instance.RealTimeShadowEnable) ShadowEffect.Stop();
        else ShadowEffect.Play(replay: false);
    }

    private void Take(EffectAssetWrap handle)
    {
        // The load may end after `OnDispose`, or two calls of `InitShadow` may both have asked
        // before the first picture came. The surplus handle goes back, since its receiver must
        // return it.
        if (!isActive || !Entity.IsShadow || ShadowEffect is not null)
        {
            EffectAssetManager.Instance.ReclaimEffectAsset(handle);
            return;
        }
        ShadowEffect = handle;
        handle.SetParent(Entity.sceneObject, Vector3.Zero);
        GameLayer.SetLayer(handle.SceneObject, Entity.LayerOfLooks, recursive: true);
        SetShadowVisible();
    }
}
