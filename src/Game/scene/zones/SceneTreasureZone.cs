namespace MORV.SceneExt;

/// <summary>A scene where all players dig for the same treasures: the scripts are told which players the hero meets.</summary>
public sealed class SceneTreasureZone() : SceneZone(10)
{
    protected override void OnInitializeByType(LoadingData loadingData) =>
        _clickOrTouchLayerList = [GameLayer.NPC, GameLayer.Ground];

    protected override void Watch()
    {
        foreach (var entity in EntityManager.Instance.AllRegistered)
        {
            if (entity.entityType != EntityType.Player || !TouchesHero(entity)) continue;
            CoreDispatcher.DispatchToLua(CoreEvent.SCENE_TREASURE_ZONE_ATTACK, TextOf(entity.gid));
            return;
        }
    }
}
