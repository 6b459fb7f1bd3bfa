namespace MORV.EntityExt;

/// <summary>The effects on an entity's model, one at each of its points, visible only while the model is.</summary>
internal sealed class AvatarEffect(IEffectHandler owner, Func<IEffectHandler, bool> isShown)
{
    private readonly Dictionary<int, AvatarEffectItem> items = [];

    public bool IsShow => isShown(owner);

    public SceneObject? GetEffectPoint(int pointId) => owner.GetPoint(pointId);

    /// <summary>0 takes it away. A running one begins anew only if it is told so.</summary>
    public void SetEffect(int pointId, int effectId, bool replay)
    {
        if (!items.TryGetValue(pointId, out var item)) items[pointId] = item = new AvatarEffectItem(this, pointId);
        item.SetEffect(effectId, replay);
    }

    /// <summary>All anew; the place in the list is the point.</summary>
    public void SetEffects(int[]? effects)
    {
        foreach (var (point, item) in items)
            if (effects is null || point >= effects.Length) item.SetEffect(0, false);
        for (var point = 0; point < effects?.Length; point++) SetEffect(point, effects[point], false);
    }

    /// <summary>Plays or stops them, as their owner may be seen now.</summary>
    public void Refresh()
    {
        foreach (var item in items.Values) item.Refresh(replay: false);
    }

    /// <summary>The points have changed.</summary>
    public void Hang()
    {
        foreach (var item in items.Values) item.Hang();
    }

    public void Clear()
    {
        foreach (var item in items.Values) item.SetEffect(0, false);
    }
}

internal sealed class AvatarEffectItem
{
    private readonly AvatarEffect all;
    private readonly int pointId;
    private readonly Action<EffectAssetWrap> take;
    private int effectId;
    private bool replayed;
    private EffectAssetWrap? picture;

    public AvatarEffectItem(AvatarEffect all, int pointId)
    {
        (this.all, this.pointId) = (all, pointId);
        take = Take;
    }

    /// <summary>The last one stays until the next one is there.</summary>
    public void SetEffect(int id, bool replay)
    {
        id = Math.Max(id, 0);
        if (id == effectId)
        {
            Refresh(replay);
            return;
        }
        (effectId, replayed) = (id, replay);
        if (id == 0) GiveBack();
        else EffectAssetManager.Instance.GetEffectAsset(id, take);
    }

    public void Refresh(bool replay)
    {
        if (picture is null) return;
        if (!all.IsShow)
        {
            picture.Stop();
            return;
        }
        Hang();
        picture.Play(replay);
    }

    public void Hang()
    {
        if (picture is not null && all.GetEffectPoint(pointId) is { } point) picture.SetParent(point, Vector3.Zero);
    }

    private void Take(EffectAssetWrap handle)
    {
        if (handle.Id != effectId)
        {
            EffectAssetManager.Instance.ReclaimEffectAsset(handle);
            return;
        }
        GiveBack();
        picture = handle;
        Refresh(replayed);
    }

    private void GiveBack()
    {
        if (picture is not { } old) return;
        picture = null;
        EffectAssetManager.Instance.ReclaimEffectAsset(old);
    }
}
