namespace MORV.SceneExt;

/// <summary>Whatever a chapter's text consists of.</summary>
public interface IChapterSerializer
{
    Dictionary<string, object?> Serialize();

    /// <summary>The same keys with an explanation in place of each value.</summary>
    Dictionary<string, object?> SerializeTip();

    void DeSerialize(JsonNode json);
}
