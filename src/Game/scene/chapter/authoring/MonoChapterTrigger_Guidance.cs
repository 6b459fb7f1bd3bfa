/*
 * Supplies the shared trigger base with a new ChapterTrigger_Guidance for each instance.
 */
namespace MORV.SceneExt;

public sealed class MonoChapterTrigger_Guidance() : MonoChapterTriggerBase(new ChapterTrigger_Guidance());
