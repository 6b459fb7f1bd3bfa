namespace MORV.SceneExt;

/// <summary>Part of a chapter, laid out in a scene by its designer.</summary>
public abstract class MonoChapter<T>(T? held) : Component where T : ChapterObject
{
    public T? script => held;

    public override void VisitStored(StoredVisitor fields)
    {
        base.VisitStored(fields);
        if (held is not null) LaidOutText.Visit(fields, held.Serialize, held.DeSerialize);
    }
}
