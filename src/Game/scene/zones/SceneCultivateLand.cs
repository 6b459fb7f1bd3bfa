namespace MORV.SceneExt;

/// <summary>Fields with thieves: the scripts are told the first enemy that the hero reaches.</summary>
public sealed class SceneCultivateLand() : SceneZone(10)
{
    protected override void Watch()
    {
        foreach (var entity in EntityManager.Instance.AllRegistered)
        {
            if (entity.camp != EntityCampMask.Enemy || !TouchesHero(entity)) continue;
            CoreDispatcher.DispatchToLua(CoreEvent.SCENE_CULTIVATE_LAND_ATTACK, TextOf(entity.gid));
            return;
        }
    }
}
