namespace BT;

/// <summary>A sequence that can succeed only `count` times in its owner's life.</summary>
public class PlanNode : RowNode
{
    /// <summary>The number of times; negative for no limit.</summary>
    public int count = -1;

    private int succeeded;

    public PlanNode() => tips = "计划节点";

    public void PlanNodeInit(int count) => this.count = count;

    public override string GetNodeName() => "计  划";

    public override void Renew()
    {
        base.Renew();
        succeeded = 0;
    }

    public override State Excute(AICtrl agent)
    {
        if (succeeded == count) return State.FAIL;
        var result = RunWhile(State.SUCCESS, agent);
        if (result == State.SUCCESS && count > 0) succeeded++;
        return result;
    }
}
