namespace MORV.SceneExt;

/// <summary>Part of a chapter. Its class lists its keys; reading and writing follow from that list.</summary>
public abstract class ChapterObject : IChapterSerializer, IJsonRecord
{
    protected abstract ChapterKeys Keys { get; }

    public virtual void VisitFields(JsonFields fields) => Keys.Visit(this, fields);

    public Dictionary<string, object?> Serialize() => this.ToDict();

    public virtual Dictionary<string, object?> SerializeTip() => Keys.Explain(this);

    public void DeSerialize(JsonNode json) => this.FromJsonNode(json);
}
