/*
 * Lets a designer lay out an entity count condition in a scene.
 */
namespace MORV.SceneExt;

public sealed class MonoChapterCondition_EntityCount() : MonoChapterConditionBase(new ChapterCondition_EntityCount());
