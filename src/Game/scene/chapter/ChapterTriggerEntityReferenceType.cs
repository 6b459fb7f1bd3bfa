/*
 * Tells whether a change's amount is absolute or a percentage of the maximum.
 */
namespace MORV.SceneExt;

public enum ChapterTriggerEntityReferenceType
{
    Absolute,
    Percent,
}
