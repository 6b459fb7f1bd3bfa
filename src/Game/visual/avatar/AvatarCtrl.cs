namespace MORV.EntityExt;

/// <summary>What an entity looks like: a model, four parts that are worn on it, their effects and flashes.</summary>
public sealed class AvatarCtrl : EntityCtrlBase, IEffectHandler
{
    private readonly AvatarModel model;
    private readonly AvatarPart body, weapon, headdress, backdress;

    /// <summary>In the order in which they are merged.</summary>
    private readonly AvatarPart[] parts;

    /// <summary>Those that come with the looks, and those that tell how it fares.</summary>
    private readonly AvatarEffect fashionEffects, statusEffects;

    private readonly Action<bool> combine;
    private SceneObject? lockTarget;
    private bool isActive;

    /// <summary>All that was asked for was there once. Later changes happen in the open.</summary>
    private bool isBuilt;

    /// <summary>While several things are asked for at once, they are put on together.</summary>
    private bool isCollecting;
    private bool hasChanged;

    public AvatarCtrl()
    {
        model = new AvatarModel(this);
        parts = [body = new(this), weapon = new(this), headdress = new(this), backdress = new(this)];
        fashionEffects = new AvatarEffect(this, static owner => owner.IsFashionEffectShow());
        statusEffects = new AvatarEffect(this, static owner => owner.IsStatusEffectShow());
        combine = CombinePart;
    }

    /// <summary>Its own wish to be seen; the entity and the scene have theirs.</summary>
    public bool IsVisible { get; set; } = true;

    public bool IsModelShow => isActive && isBuilt && IsVisible && Entity.IsModelShow && Entity.IsModelVisible;

    /// <summary>Whether nothing that was asked for is still loading.</summary>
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

    /// <summary>A rebirth keeps the looks.</summary>
    public override void OnReset()
    {
        StopMatFlash();
        if (isActive) return;
        (isActive, isBuilt, IsVisible, IsFocusTransparent, TransparentAlpha) = (true, false, true, false, 1);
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

    /// <summary>Builds the whole; 0 stands for nothing. The callback gets the animator, or null.</summary>
    [NotForScripts]
    public void InitModelCtrl(Action<Animator?> callback, int modelId, int bodySkinId, int bodyMatId, int weaponSkinId, int weaponMatId,
        int headdressSkinId, int headdressMatId, int backdressSkinId, int backdressMatId, int[]? fxs)
    {
        if (!isActive) return;
        SetFashionFX(fxs);
        (isCollecting, hasChanged) = (true, false);
        model.Set(modelId, changed =>
        {
            if (!isActive) return;
            callback(model.Animator);
            CombinePart(changed);
        });
        body.Set(bodySkinId, bodyMatId, combine);
        weapon.Set(weaponSkinId, weaponMatId, combine);
        headdress.Set(headdressSkinId, headdressMatId, combine);
        backdress.Set(backdressSkinId, backdressMatId, combine);
        CombineCollected();
    }

    public void SetBody(int skinId, int matId) => SetPart(body, skinId, matId);

    public void SetWeapon(int skinId, int matId) => SetPart(weapon, skinId, matId);

    public void SetHeaddress(int skinId, int matId) => SetPart(headdress, skinId, matId);

    public void SetBackdress(int skinId, int matId) => SetPart(backdress, skinId, matId);

    /// <summary>A point of the model, or the entity where it has none.</summary>
    public SceneObject? GetPoint(int index) => model.GetPoint(index) ?? Entity.transform;

    public void ShowModel()
    {
        if (!isActive) return;
        model.Show(IsModelShow);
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

    /// <summary>One for each point of the model.</summary>
    public void SetFashionFX(int[]? fxs)
    {
        if (isActive) fashionEffects.SetEffects(fxs);
    }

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

    /// <summary>Puts the model somewhere, or lets it go with an object until that is null.</summary>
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
        (isCollecting, hasChanged) = (true, false);
        part.Set(skinId, matId, combine);
        CombineCollected();
    }

    private void CombineCollected()
    {
        isCollecting = false;
        CombinePart(hasChanged);
    }

    /// <summary>Puts everything on as soon as all that was asked for is there.</summary>
    private void CombinePart(bool isDirty)
    {
        hasChanged |= isDirty;
        if (!isActive || !isDirty || isCollecting || !HasArrived) return;
        isBuilt = true;
        model.Dress(parts);
        ShowModel();
    }
}

/// <summary>Whoever wears effects: where they hang and whether they may be seen.</summary>
public interface IEffectHandler
{
    SceneObject? GetPoint(int pointID);

    bool IsVisible();

    bool IsFashionEffectShow();

    bool IsStatusEffectShow();
}
