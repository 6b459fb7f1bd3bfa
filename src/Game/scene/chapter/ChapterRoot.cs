namespace MORV.SceneExt;

/// <summary>What happens in a scene, as designers wrote it: conditions, and what follows from them.</summary>
public sealed class ChapterRoot
{
    // Gap: its nodes are read and run.

    public int chapterId;

    public bool finish { get; private set; }

    public void DeSerialize(JsonNode json) => chapterId = json["chapterId"].toInt();

    /// <summary>True in the update in which all is done.</summary>
    public bool OnUpdate(float deltaTime) => false;

    /// <summary>Makes it ready for the next time.</summary>
    public void OnDispose() => finish = false;
}
