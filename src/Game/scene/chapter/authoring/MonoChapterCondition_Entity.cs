/*
 * Lets a designer lay out an entity condition in a scene.
 */
namespace MORV.SceneExt;

public sealed class MonoChapterCondition_Entity() : MonoChapterConditionBase(new ChapterCondition_Entity());
