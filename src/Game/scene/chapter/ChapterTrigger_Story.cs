namespace MORV.SceneExt;

/// <summary>Marks where a story belongs; this client plays none from here.</summary>
[ChapterKind(ChapterTriggerType.Story)]
public sealed class ChapterTrigger_Story() : ChapterTriggerBase(ChapterTriggerType.Story)
{
    private static readonly ChapterKeys keys = new ChapterKeys<ChapterTrigger_Story>(BaseKeys)
    {
        { "storyId", "剧情配置Id", static trigger => ref trigger.storyId },
    };

    public int storyId;

    protected override ChapterKeys Keys => keys;

    public override void ExecuteChapterTrigger(int loop) { }
}
