/*
 * Numbers the condition classes; `InstanceConditionBase` finds a class by this number, so keep the
 * order.
 */
namespace MORV.SceneExt;

public enum ChapterConditionType
{
    Time,
    Entity,
    Career,
    EntityCount,
}
