/*
 * Supplies the shared trigger base with a new ChapterTrigger_EntityGroupModel for each instance.
 */
namespace MORV.SceneExt;

public sealed class MonoChapterTrigger_EntityGroupModel() : MonoChapterTriggerBase(new ChapterTrigger_EntityGroupModel());
