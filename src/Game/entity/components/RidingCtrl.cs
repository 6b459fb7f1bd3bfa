using MORV.AvatarExt;

namespace MORV.EntityExt;

/// <summary>The mount of a hero. It isn't updated as a component: the hero calls it.</summary>
public sealed class RidingCtrl
{
    private const int DUMMY_INDEX = 98;

    private readonly AvatarCtrl _horseAvatar = new();
    private EntityHero _owner = null!;
    private Animator? _horseAnimator;

    /// <summary>The rider's animations, loaded once a life; `clipsId` is 0 while none are loaded or loading.</summary>
    private AnimationClipProxy? _clipsProxy;
    private int clipsId;

    /// <summary>The animator whose clips were replaced by those of a rider.</summary>
    private Animator? rider;

    /// <summary>True from the order to mount until the order to dismount, even while the mount is still loading.</summary>
    private bool isWanted;

    /// <summary>The present mount, or the one that is loading; 0 for none.</summary>
    private int mountId;
    private int life;

    public bool IsActive { get; private set; }

    /// <summary>The hero's body size on foot.</summary>
    public Vector3 OriginBodySize { get; private set; }

    public Vector3 HorseBodySize { get; private set; }

    private int AnimationProxyID => EntityManager.GetHero(_owner.entityData.charId)?.RideModelId ?? 0;

    private CustomDataChar? Row => _owner.horseID > 0 ? ScenesManager.GetConfigChar(_owner.horseID) : null;

    public void OnInitialize(EntityHero entity)
    {
        _owner = entity;
        _horseAvatar.OnInitialize(entity);
        OnReset();
    }

    public void OnReset()
    {
        IsActive = true;
        _horseAvatar.OnReset();
    }

    public void OnDispose()
    {
        if (!IsActive) return;
        EnableRiding(false);
        IsActive = false;
        life++;
        if (_clipsProxy is not null) Release(clipsId);
        (_clipsProxy, clipsId) = (null, 0);
    }

    public void EnableRiding(bool value)
    {
        var isRefused = !value || Row is null;
        if (isRefused && !isWanted) return;
        // If only something else of the hero has changed, the present mount stays as it is.
        if (!isRefused && mountId == _owner.horseID && (rider is null || rider == _owner.AnimatorCtrl?.Animator)) return;
        ClearHorseResource();
        // The hero is on foot until the next mount has loaded.
        if (isWanted) SetRidingState(false);
        else OriginBodySize = _owner.entityData.bodySize;
        isWanted = !isRefused;
        if (isRefused)
        {
            _owner.UpdateBodySize(OriginBodySize);
            return;
        }
        mountId = _owner.horseID;
        HorseBodySize = Row!.GetBodySize();
        _owner.UpdateBodySize(HorseBodySize);
        if (_clipsProxy is not null) LoadHorseAsset();
        else if (clipsId == 0) LoadClips();
    }

    public void SetMovingState(bool isMove)
    {
        if (_horseAnimator.Exists()) _horseAnimator.Set(EntityAnimatorParameter.Move, isMove ? 1f : 0f);
    }

    /// <summary>The mount is visible only if the hero is.</summary>
    public void ShowModel()
    {
        _horseAvatar.IsVisible = _owner.AvatarCtrl!.IsVisible;
        _horseAvatar.ShowModel();
    }

    public void SetModelTransparent(bool isTransparent, float alpha) => _horseAvatar.SetTransparent(isTransparent, alpha);

    private static void Release(int id) =>
        ResourceManager.Instance.UnloadAsset(AssetType.Model, ResourceManager.Instance.GetAssetName(AssetType.Model, id));

    private void LoadClips()
    {
        var (id, loadedIn) = (AnimationProxyID, life);
        var name = ResourceManager.Instance.GetAssetName(AssetType.Model, id);
        if (id == 0 || !ResourceManager.Instance.IsKnown(AssetType.Model, name)) return;
        clipsId = id;
        ResourceManager.Instance.LoadAsset<Template>(AssetType.Model, name, template =>
        {
            if (life == loadedIn && template?.Root.Get<AnimationClipProxy>() is { } clips)
            {
                _clipsProxy = clips;
                if (isWanted) LoadHorseAsset();
                return;
            }
            Release(id);
            if (life != loadedIn) return;
            clipsId = mountId = 0;
            if (template is null) return;
            EngineLog.Error($"OnAnimationReady Error asset:{template.Name}; _clipsProxy:; _owner:{_owner}");
        });
    }

    private void LoadHorseAsset()
    {
        if (Row is not { } row) return;
        ShowModel();
        if (_owner.AvatarCtrl is { IsFocusTransparent: true } looks) SetModelTransparent(true, looks.TransparentAlpha);
        var material = row.BodyMatId is [var first, ..] ? first : 0;
        _horseAvatar.InitModelCtrl(OnHorseReady, row.ModelId, 0, material, 0, 0, 0, 0, 0, 0,
            LookManager.ConvertEffectArr(row.Effect));
    }

    private void OnHorseReady(Animator? animator)
    {
        if (animator is null || Row is not { } row)
        {
            ClearHorseResource();
            return;
        }
        _horseAnimator = animator;
        animator.Object.LocalScale = new Vector3(row.Scale);
        SetRidingState(true);
    }

    private void ClearHorseResource()
    {
        (_horseAnimator, mountId) = (null, 0);
        // This also cancels models that are still loading.
        _horseAvatar.OnDispose();
        _horseAvatar.OnReset();
    }

    private void SetRidingState(bool riding)
    {
        _owner.SetModelOffset(riding ? _horseAvatar.GetPoint(DUMMY_INDEX) : null);
        if (!riding) _owner.SetModelOffset(_owner.position, _owner.rotation);
        Sit(riding ? _owner.AnimatorCtrl?.Animator : null);
        _owner.SetAnimatorRideState(riding);
        _owner.OnRidingViewChange(riding);
        SetMovingState(_owner.isMoving || _owner.isPathing);
    }

    /// <summary>Another hero may get the model later, so its own clips are restored.</summary>
    private void Sit(Animator? animator)
    {
        if (rider.Exists() && rider != animator) Exchange(rider, null);
        rider = animator;
        if (animator is not null) Exchange(animator, _clipsProxy);

        static void Exchange(Animator animator, AnimationClipProxy? clips)
        {
            animator.ReplaceClip("Walk", clips?["Walk"]);
            animator.ReplaceClip("Stand", clips?["Stand"]);
            animator.ReplaceClip("Fun1", clips?["Stand"]);
        }
    }
}
