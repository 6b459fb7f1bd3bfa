namespace MORV.SceneExt;

/// <summary>Part of a chapter: its class lists its keys, and all else follows from them.</summary>
public abstract class ChapterObject : IChapterSerializer
{
    protected abstract ChapterKeys Keys { get; }

    public virtual Dictionary<string, object?> Serialize() => Keys.Write(this, asTip: false);

    public virtual Dictionary<string, object?> SerializeTip() => Keys.Write(this, asTip: true);

    public virtual void DeSerialize(JsonNode json) => Keys.Read(this, json);
}
