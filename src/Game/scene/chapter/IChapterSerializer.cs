namespace MORV.SceneExt;

/// <summary>A part of a chapter's text.</summary>
public interface IChapterSerializer
{
    Dictionary<string, object?> Serialize();

    /// <summary>The object's keys with an explanation in place of each value.</summary>
    Dictionary<string, object?> SerializeTip();

    void DeSerialize(JsonNode json);
}
