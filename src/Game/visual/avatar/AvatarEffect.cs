namespace MORV.EntityExt;

/// <summary>The effects of an entity's model, one at each point, visible only while the model is.</summary>
internal sealed class AvatarEffect(IEffectHandler owner, Func<IEffectHandler, bool> isShown)
{
    private readonly Dictionary<int, AvatarEffectItem> items = [];

    public bool IsShow => isShown(owner);

    public SceneObject? GetEffectPoint(int pointId) => owner.GetPoint(pointId);

    /// <summary>Sets the effect at a point; 0 removes it. The same effect restarts only with `replay`.</summary>
    public void SetEffect(int pointId, int effectId, bool replay)
    {
        if (!items.TryGetValue(pointId, out var item)) items[pointId] = item = new AvatarEffectItem(this, pointId);
        item.SetEffect(effectId, replay);
    }

    /// <summary>
    /// Replaces all effects; the index in the array is the point. Old ones end before the new ones have loaded, but those that
    /// stay the same go on.
    /// </summary>
    public void SetEffects(int[]? effects)
    {
        foreach (var (point, item) in items)
            if (effects is null || point >= effects.Length || effects[point] != item.EffectId) item.SetEffect(0, false);
        for (var point = 0; point < effects?.Length; point++) SetEffect(point, effects[point], false);
    }

    /// <summary>Plays or stops the effects, depending on whether they may be visible now.</summary>
    public void Refresh()
    {
        foreach (var item in items.Values) item.Refresh(replay: false);
    }

    /// <summary>Attaches the effects to the points of the present model.</summary>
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
    private bool replayed;
    private EffectAssetWrap? picture;

    public AvatarEffectItem(AvatarEffect all, int pointId)
    {
        (this.all, this.pointId) = (all, pointId);
        take = Take;
    }

    /// <summary>The effect that was asked for last; 0 for none.</summary>
    public int EffectId { get; private set; }

    /// <summary>The previous effect stays until the new one has loaded.</summary>
    public void SetEffect(int id, bool replay)
    {
        id = Math.Max(id, 0);
        if (id == EffectId)
        {
            Refresh(replay);
            return;
        }
        (EffectId, replayed) = (id, replay);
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
        if (handle.Id != EffectId)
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
