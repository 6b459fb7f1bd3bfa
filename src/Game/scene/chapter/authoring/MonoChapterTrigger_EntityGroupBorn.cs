/*
 * Supplies the shared trigger base with a new ChapterTrigger_EntityGroupBorn for each instance.
 */
namespace MORV.SceneExt;

public sealed class MonoChapterTrigger_EntityGroupBorn() : MonoChapterTriggerBase(new ChapterTrigger_EntityGroupBorn());
