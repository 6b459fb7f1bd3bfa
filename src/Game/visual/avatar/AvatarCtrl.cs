namespace MORV.EntityExt;

/// <summary>What an entity looks like: a model, four parts that are worn on it, their effects and flashes.</summary>
public sealed class AvatarCtrl : EntityCtrlBase, IEffectHandler
{
    // Gap: models load and are shown.

    /// <summary>Its own wish to be seen; the entity and the scene have theirs.</summary>
    public bool IsVisible { get; set; }

    public bool IsModelShow => false;

    public bool IsFashionEffectShow => false;

    public bool IsStatusEffectShow => false;

    public bool IsFocusTransparent { get; private set; }

    public float TransparentAlpha { get; private set; } = 1;

    public override void OnReset() { }

    public override void OnUpdate(float deltaTime) { }

    /// <summary>Builds the whole; 0 stands for nothing. The callback gets the animator, or null.</summary>
    [NotForScripts]
    public void InitModelCtrl(Action<Animator?> callback, int modelId, int bodySkinId, int bodyMatId, int weaponSkinId, int weaponMatId,
        int headdressSkinId, int headdressMatId, int backdressSkinId, int backdressMatId, int[]? fxs)
    {
    }

    public void SetBody(int skinId, int matId) { }

    public void SetWeapon(int skinId, int matId) { }

    public void SetHeaddress(int skinId, int matId) { }

    public void SetBackdress(int skinId, int matId) { }

    /// <summary>A point of the model, or the entity where it has none.</summary>
    public SceneObject? GetPoint(int index) => Entity.transform;

    public void ShowModel() { }

    public void SetTransparent(bool isTransparent, float alpha) => (IsFocusTransparent, TransparentAlpha) = (isTransparent, alpha);

    public void SetFashionFX(int[]? fxs) { }

    public void PlayFashionFX() { }

    public void StopFashionFX() { }

    public void SetStatusFX(int pointId, int effectId, bool replay) { }

    public void SetMatFlash(int mainType, int type, float duration, bool autoRecover) { }

    public void StopMatFlash() { }

    public void StopMatFlash(int mainType, int type) { }

    /// <summary>Puts the model somewhere, or lets it go with an object until that is null.</summary>
    public void LockTarget(Vector3 pos, Quaternion rotation) { }

    public void LockTarget(SceneObject? target) { }

    bool IEffectHandler.IsVisible() => IsVisible;

    bool IEffectHandler.IsFashionEffectShow() => IsFashionEffectShow;

    bool IEffectHandler.IsStatusEffectShow() => IsStatusEffectShow;
}

/// <summary>Whoever wears effects: where they hang and whether they may be seen.</summary>
public interface IEffectHandler
{
    SceneObject? GetPoint(int pointID);

    bool IsVisible();

    bool IsFashionEffectShow();

    bool IsStatusEffectShow();
}
