/*
 * Holds a guidance id in the chapter's text and does nothing when run. The base class still waits
 * for the delay and then reports the trigger as done.
 */
namespace MORV.SceneExt;

/// <summary>Marks where guidance belongs; this client shows none from here.</summary>
[ChapterKind(ChapterTriggerType.Guidance)]
public sealed class ChapterTrigger_Guidance() : ChapterTriggerBase(ChapterTriggerType.Guidance)
{
    private static readonly ChapterKeys keys = new ChapterKeys<ChapterTrigger_Guidance>(BaseKeys)
    {
        { "guideId", "指引配置ID", static trigger => ref trigger.guideId },
    };

    public int guideId;

    protected override ChapterKeys Keys => keys;

    public override void ExecuteChapterTrigger(int loop) { }
}
