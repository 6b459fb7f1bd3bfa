/*
 * Lets a designer lay out an entity change trigger in a scene.
 */
namespace MORV.SceneExt;

public sealed class MonoChapterTrigger_Entity() : MonoChapterTriggerBase(new ChapterTrigger_Entity());
