namespace CopyScene;

/// <summary>Succeeds when some time has passed since the tree was created.</summary>
public sealed class TimeNode : ConditionNode
{
    /// <summary>Milliseconds.</summary>
    public int waitTime;

    private float deadline;

    public TimeNode() => tips = "触发等待时间";

    public void TimeNodeInit(int waitTime)
    {
        this.waitTime = waitTime;
        deadline = CTimerManager.Instance.time + waitTime / Constants.UnitOfTime;
    }

    public override bool condition(CopySceneCtrl agent) => CTimerManager.Instance.time >= deadline;
}
