/*
 * Lets a designer lay out a camera trigger in a scene.
 */
namespace MORV.SceneExt;

public sealed class MonoChapterTrigger_Camera() : MonoChapterTriggerBase(new ChapterTrigger_Camera());
