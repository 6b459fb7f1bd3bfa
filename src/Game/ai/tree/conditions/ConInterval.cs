namespace BT;

/// <summary>True at most once in so many seconds; the first check is always true.</summary>
public sealed class ConInterval : ConditionNode
{
    public float interval;

    private float expire;

    public ConInterval() => tips = "条件节点:间隔时间";

    public void ConIntervalInit(float interval) => this.interval = interval;

    public override void Renew()
    {
        base.Renew();
        expire = 0;
    }

    protected override bool IsMet(AICtrl agent)
    {
        if (agent.Time < expire) return false;
        expire = agent.Time + interval;
        return true;
    }
}
