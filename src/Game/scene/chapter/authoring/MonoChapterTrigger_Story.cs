/*
 * Supplies the shared trigger base with a new ChapterTrigger_Story for each instance.
 */
namespace MORV.SceneExt;

public sealed class MonoChapterTrigger_Story() : MonoChapterTriggerBase(new ChapterTrigger_Story());
