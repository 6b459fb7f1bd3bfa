/*
 * Lets a designer lay out a wall switch trigger in a scene.
 */
namespace MORV.SceneExt;

public sealed class MonoChapterTrigger_DoorSwitch() : MonoChapterTriggerBase(new ChapterTrigger_DoorSwitch());
