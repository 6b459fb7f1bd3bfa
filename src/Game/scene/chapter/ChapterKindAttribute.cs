namespace MORV.SceneExt;

/// <summary>The number that a chapter's text gives to a class of triggers or conditions.</summary>
public sealed class ChapterKindAttribute : KindAttribute
{
    public ChapterKindAttribute(ChapterTriggerType type) : base((int)type) { }

    public ChapterKindAttribute(ChapterConditionType type) : base((int)type) { }
}
