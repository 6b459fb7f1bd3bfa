/// <summary>
/// Stages of a panel's load; monitors compare the numbers, so they must ascend.
/// </summary>
public enum PanelLoadingState
{
    Begin = 1,
    OpenPanel = 200,
    Finish = 1001,
}
