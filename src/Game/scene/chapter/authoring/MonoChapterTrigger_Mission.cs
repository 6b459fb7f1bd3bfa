/*
 * Supplies the shared trigger base with a new ChapterTrigger_Mission for each instance.
 */
namespace MORV.SceneExt;

public sealed class MonoChapterTrigger_Mission() : MonoChapterTriggerBase(new ChapterTrigger_Mission());
