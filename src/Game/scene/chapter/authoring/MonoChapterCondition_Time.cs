/*
 * Lets a designer lay out a time condition in a scene.
 */
namespace MORV.SceneExt;

public sealed class MonoChapterCondition_Time() : MonoChapterConditionBase(new ChapterCondition_Time());
