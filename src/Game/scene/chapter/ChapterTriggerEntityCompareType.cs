/*
 * Chooses whether a change sets an entity's value or adds to it.
 */
namespace MORV.SceneExt;

public enum ChapterTriggerEntityCompareType
{
    Set,
    Add,
}
