/// <summary>
/// Stages of a scene change; from DoSwap on, the numbers must ascend.
/// </summary>
public enum SceneLoadingState
{
    ChangeMapTos = 100,
    SwapScene = 101,
    DoSwap = 102,
    InBaseLoader = 400,
    OutBaseLoader = 500,
    Finish = 1001,
}
