namespace MORV.EntityExt;

/// <summary>The visible parts of an entity: a model with four parts attached, effects and flashes.</summary>
public sealed class AvatarCtrl : EntityCtrlBase, IEffectHandler
{
    private readonly AvatarModel model;
    private readonly AvatarPart body, weapon, headdress, backdress;

    /// <summary>The parts, in the order in which they are merged.</summary>
    private readonly AvatarPart[] parts;

    /// <summary>The effects of the entity's clothes, and those that show its state.</summary>
    private readonly AvatarEffect fashionEffects, statusEffects;

    private readonly Action<bool> combine;
    private SceneObject? lockTarget;
    private bool isActive;

    /// <summary>Whether everything requested has loaded once. Later changes are visible while they happen.</summary>
    private bool isBuilt;

    /// <summary>True while several parts are requested at once, so that they are attached together.</summary>
    private bool isCollecting;

    /// <summary>Whether an asset has changed since the parts were last attached.</summary>
    private bool hasChanged;

    public AvatarCtrl()
    {
        model = new AvatarModel(this);
        parts = [body = new(this), weapon = new(this), headdress = new(this), backdress = new(this)];
        fashionEffects = new AvatarEffect(this, static owner => owner.IsFashionEffectShow());
        statusEffects = new AvatarEffect(this, static owner => owner.IsStatusEffectShow());
        combine = CombinePart;
    }

    /// <summary>The entity's own setting. The model is visible only if the scene allows it, too.</summary>
    public bool IsVisible { get; set; } = true;

    public bool IsModelShow => isBuilt && IsModelWanted;

    /// <summary>Whether the model is visible, or will be as soon as it has loaded.</summary>
    internal bool IsModelWanted => isActive && IsVisible && Entity.IsModelShow && Entity.IsModelVisible;

    /// <summary>Whether no request is still loading.</summary>
    internal bool HasArrived
    {
        get
        {
            foreach (var part in parts)
                if (!part.IsReady) return false;
            return model.IsReady;
        }
    }

    public bool IsFashionEffectShow => IsModelShow && Entity.IsFashionEffectShow;

    public bool IsStatusEffectShow => IsModelShow && Entity.IsStatusEffectShow;

    public bool IsFocusTransparent { get; private set; }

    public float TransparentAlpha { get; private set; } = 1;

    internal SceneObject RootTransform => Entity.transform!;

    /// <summary>After a revival the model and its parts stay.</summary>
    public override void OnReset()
    {
        StopMatFlash();
        if (isActive) return;
        (isActive, isBuilt, hasChanged, IsVisible) = (true, false, false, true);
        (IsFocusTransparent, TransparentAlpha) = (false, 1);
    }

    public override void OnUpdate(float deltaTime)
    {
        if (!isActive) return;
        model.Flash.OnUpdate(deltaTime);
        foreach (var part in parts) part.Flash.OnUpdate(deltaTime);
        if (lockTarget.Exists()) model.SetPosAndRotation(lockTarget.Position, lockTarget.Rotation);
    }

    public override void OnDispose()
    {
        lockTarget = null;
        if (!isActive) return;
        isActive = false;
        fashionEffects.Clear();
        statusEffects.Clear();
        model.Clear();
        foreach (var part in parts) part.Clear();
    }

    /// <summary>Loads the model with all of its parts; 0 stands for no part. The callback gets the animator, or null.</summary>
    [NotForScripts]
    public void InitModelCtrl(
        Action<Animator?> callback, int modelId, int bodySkinId, int bodyMatId, int weaponSkinId, int weaponMatId,
        int headdressSkinId, int headdressMatId, int backdressSkinId, int backdressMatId, int[]? fxs)
    {
        if (!isActive) return;
        SetFashionFX(fxs);
        isCollecting = true;
        var hasModel = false;
        model.Set(modelId, changed =>
        {
            if (isCollecting) hasModel = true;
            else callback(model.Animator);
            CombinePart(changed);
        });
        body.Set(bodySkinId, bodyMatId, combine);
        weapon.Set(weaponSkinId, weaponMatId, combine);
        headdress.Set(headdressSkinId, headdressMatId, combine);
        backdress.Set(backdressSkinId, backdressMatId, combine);
        // After all requests, since a listener may change the clothes, or remove the entity.
        if (hasModel) callback(model.Animator);
        CombineCollected();
    }

    public void SetBody(int skinId, int matId) => SetPart(body, skinId, matId);

    public void SetWeapon(int skinId, int matId) => SetPart(weapon, skinId, matId);

    public void SetHeaddress(int skinId, int matId) => SetPart(headdress, skinId, matId);

    public void SetBackdress(int skinId, int matId) => SetPart(backdress, skinId, matId);

    /// <summary>A point of the model, or the entity itself if the model lacks the point.</summary>
    public SceneObject? GetPoint(int index) => model.GetPoint(index) ?? Entity.transform;

    public void ShowModel()
    {
        if (!isActive) return;
        model.Show(IsModelShow);
        // While the model is hidden, or still loads, the plate shows no changes of the buffs.
        Entity.BuffCtrl?.SetGroupChanged();
        fashionEffects.Refresh();
        statusEffects.Refresh();
    }

    public void SetTransparent(bool isTransparent, float alpha)
    {
        if (!isActive) return;
        (IsFocusTransparent, TransparentAlpha) = (isTransparent, alpha);
        model.SetShader();
        foreach (var part in parts) part.SetShader();
    }

    /// <summary>Sets one effect for each point of the model.</summary>
    public void SetFashionFX(int[]? fxs)
    {
        if (isActive) fashionEffects.SetEffects(fxs);
    }

    /// <summary>Both only apply the entity's own switch, which the caller has changed before.</summary>
    public void PlayFashionFX() => fashionEffects.Refresh();

    public void StopFashionFX() => fashionEffects.Refresh();

    public void SetStatusFX(int pointId, int effectId, bool replay)
    {
        if (isActive) statusEffects.SetEffect(pointId, effectId, replay);
    }

    public void SetMatFlash(int mainType, int type, float duration, bool autoRecover)
    {
        if (!isActive) return;
        model.Flash.Start(model.MainMat, mainType, type, duration, autoRecover);
        foreach (var part in parts) part.Flash.Start(part.Mat, mainType, type, duration, autoRecover);
    }

    public void StopMatFlash()
    {
        model.Flash.Stop();
        foreach (var part in parts) part.Flash.Stop();
    }

    public void StopMatFlash(int mainType, int type)
    {
        model.Flash.Stop(mainType, type);
        foreach (var part in parts) part.Flash.Stop(mainType, type);
    }

    /// <summary>Puts the model at a place, or attaches it to an object until that is set to null.</summary>
    public void LockTarget(Vector3 pos, Quaternion rotation) => model.SetPosAndRotation(pos, rotation);

    public void LockTarget(SceneObject? target)
    {
        lockTarget = target;
        if (target.Exists()) model.SetPosAndRotation(target.Position, target.Rotation);
    }

    bool IEffectHandler.IsVisible() => IsVisible;

    bool IEffectHandler.IsFashionEffectShow() => IsFashionEffectShow;

    bool IEffectHandler.IsStatusEffectShow() => IsStatusEffectShow;

    internal void SetShader(Material? mat) => AvatarAssetsManager.SetShader(mat, Entity.entityType == EntityType.UIModel,
        Entity.entityType == EntityType.Role, IsFocusTransparent, TransparentAlpha);

    internal void HangEffects()
    {
        fashionEffects.Hang();
        statusEffects.Hang();
    }

    private void SetPart(AvatarPart part, int skinId, int matId)
    {
        if (!isActive) return;
        isCollecting = true;
        part.Set(skinId, matId, combine);
        CombineCollected();
    }

    private void CombineCollected()
    {
        isCollecting = false;
        CombinePart(false);
    }

    /// <summary>Attaches all parts as soon as everything requested has loaded.</summary>
    private void CombinePart(bool isDirty)
    {
        hasChanged |= isDirty;
        if (!isActive || !hasChanged || isCollecting || !HasArrived) return;
        (isBuilt, hasChanged) = (true, false);
        model.Dress(parts);
        ShowModel();
    }
}

/// <summary>The owner of effects: gives the points to which they are attached, and says whether they may be visible.</summary>
public interface IEffectHandler
{
    SceneObject? GetPoint(int pointID);

    bool IsVisible();

    bool IsFashionEffectShow();

    bool IsStatusEffectShow();
}
