/*
 * Reads no target from the agent, as the sealed base check returns false.
 */
namespace BT;

public sealed class ConFindTarget : OpenCondition
{
    public ConFindTarget() => tips = "条件节点:锁定判断";

    public void ConFindTargetInit(bool isTrue) => this.isTrue = isTrue;
}
