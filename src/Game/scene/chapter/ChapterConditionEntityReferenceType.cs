/*
 * Decides whether hit points are compared as they are or as a percentage of `MaxHp`.
 */
namespace MORV.SceneExt;

public enum ChapterConditionEntityReferenceType
{
    Absolute,
    Percent,
}
