/*
 * Met when the agent has no current valid target, or when that target is dead.
 */
namespace BT;

public sealed class ConInvalidTarget : ConditionNode
{
    public ConInvalidTarget() => tips = "条件节点:无效目标";

    public void ConInvalidTargetInit(bool isTrue) => this.isTrue = isTrue;

    protected override bool IsMet(AICtrl agent) => agent.GetCurrValidTarget() is not { IsDead: false };
}
