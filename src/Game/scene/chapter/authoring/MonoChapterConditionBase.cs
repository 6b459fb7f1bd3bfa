/*
 * Holds a chapter condition in a scene; without one, none is stored.
 */
namespace MORV.SceneExt;

public class MonoChapterConditionBase(ChapterConditionBase? held = null) : MonoChapter<ChapterConditionBase>(held);
