/// <summary>Shows somebody who matters: the camera goes from the hero to him and back, and all else waits.</summary>
public sealed class ShowImportantEntity : Component
{
    // Gap: he is shown.

    public void SetMonsterUIModelData(int modelId, int bodySkinId, int bodyMatId) { }

    public void SetNpcUIModelData(int npcId, int modelId, int bodySkinId, int bodyMatId) { }

    /// <param name="effect">The banner.</param>
    /// <param name="des">What it says.</param>
    /// <param name="content">Where the camera stands, and when.</param>
    /// <param name="isDispose">Whether the component goes when it is over.</param>
    public void StartFrame(string effect, string des, string content, int voice, float delay, bool isDispose) { }
}
