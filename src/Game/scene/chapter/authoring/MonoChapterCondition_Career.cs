/*
 * Lets a designer lay out a career condition in a scene.
 */
namespace MORV.SceneExt;

public sealed class MonoChapterCondition_Career() : MonoChapterConditionBase(new ChapterCondition_Career());
