/*
 * Holds a chapter trigger in a scene; without one, none is stored.
 */
namespace MORV.SceneExt;

public class MonoChapterTriggerBase(ChapterTriggerBase? held = null) : MonoChapter<ChapterTriggerBase>(held);
