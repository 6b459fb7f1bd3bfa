/*
 * Met when the agent has a current valid target; this node measures no range itself.
 */
namespace BT;

public sealed class ConWarnRange : ConditionNode
{
    public ConWarnRange() => tips = "条件节点:警戒范围";

    public void ConWarnRangeInit(bool isTrue) => this.isTrue = isTrue;

    protected override bool IsMet(AICtrl agent) => agent.GetCurrValidTarget() is not null;
}
