namespace MORV.SceneExt;

/// <summary>Part of a chapter, laid out in a scene by its designer. It is stored as the chapter's own text.</summary>
public abstract class MonoChapter<T>(T? held) : Component where T : ChapterObject
{
    public T? script => held;

    public override void VisitStored(StoredVisitor fields)
    {
        base.VisitStored(fields);
        if (held is null) return;
        var text = fields.Sets ? null : Json.Serialize(held.Serialize());
        fields.Text("Script", ref text);
        if (fields.Sets && text is not null) held.DeSerialize(new JsonNode(Json.Deserialize(text)));
    }
}
