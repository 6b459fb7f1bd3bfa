/*
 * Numbers the kinds of trigger; InstanceTriggerBase finds a trigger's class by this number.
 */
namespace MORV.SceneExt;

public enum ChapterTriggerType
{
    Story,
    Guidance,
    Mission,
    Entity,
    EntityBorn,
    EntityGroupBorn,
    Camera,
    EntityGroupModel,
    DoorSwitch,
}
