namespace MORV.EntityExt;

/// <summary>
/// Handles a click into the world: the hero walks to the point or to the clicked entity; for a
/// player, the player's card is shown.
/// </summary>
public sealed class ClickEntityProcesser : Singleton<ClickEntityProcesser>
{
    private const int ClickEffect = 100112001;
    private const float HeightOverGround = 0.2f;

    /// <summary>The mark on the ground; 0 for none.</summary>
    private long _clickEffect;

    public ClickEntityProcesser()
    {
        CoreDispatcher.AddEventListener(CoreEvent.ENTITY_ROLE_START_PATH, HideClickEffect);
        CoreDispatcher.AddEventListener(CoreEvent.ENTITY_ROLE_START_MOVE, HideClickEffect);
    }

    public void ClickAction(RayHit hit, int layerMask)
    {
        if (layerMask != GameLayer.GetLayerMask(GameLayer.Ground))
        {
            if (EntityManager.GidOf(hit.Object) is { } gid) ClickEntity(gid);
            return;
        }
        var scenes = ScenesManager.Instance;
        // The clicked point is always in the current map.
        MoveManager.RoleMoveToVec3(scenes.GetCurrentSceneID(), scenes.GetCurrentMapParam().ToString(), hit.Point, null, true);
        HideClickEffect();
        ShowClickEffect(hit.Point);
    }

    private static void ClickEntity(long gid)
    {
        if (ScenesManager.Instance.currSceneType != SceneType.City
            || EntityManager.Instance.GetUpdateEntity(gid) is not { } entity) return;
        if (entity.entityType is EntityType.CityNpc or EntityType.Collect) MoveManager.MoveToEntityByClick(entity);
        else if (entity.entityType == EntityType.Player)
        {
            CoreDispatcher.DispatchToLua(CoreEvent.C2L_WINDOW_EVENT_SHOW_WINDOW,
                ModulePanelID.MAIN_ROLE_OTHER_HEAD, entity.entityData.gid);
        }
    }

    private void ShowClickEffect(Vector3 position)
    {
        var effect = EffectManager.Instance.CreateEffect();
        _clickEffect = effect.gid;
        effect.OnStart(new EffectStartData
        {
            effectId = ClickEffect,
            playTime = float.MaxValue,
            initPoint = position + new Vector3(0, HeightOverGround, 0),
        });
    }

    private void HideClickEffect()
    {
        if (_clickEffect != 0) EffectManager.Instance.GetUpdateEffect(_clickEffect)?.OnDispose();
        _clickEffect = 0;
    }
}
