namespace MORV.SceneExt;

/// <summary>A filter for the entities that came into the scene.</summary>
/// <param name="FirstGroup">0 for all groups.</param>
internal readonly record struct BornFilter(
    int TypeMask, int CampMask, int PowerMask, long SelfGid, int SelfCamp, int FirstGroup, int LastGroup)
{
    public bool Takes(EntityData data) =>
        (FirstGroup == 0 || (data.groupID >= FirstGroup && data.groupID <= LastGroup))
        && EntityManager.IsTargetEntityType(TypeMask, data.entityType)
        && EntityManager.IsTargetPower(PowerMask, data.power)
        && EntityManager.IsTargetCamp(CampMask, SelfGid, SelfCamp, data.gid, data.camp);
}
