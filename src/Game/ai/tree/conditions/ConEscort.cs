/*
 * Looks at no escorted entity; the inherited check is simply not met.
 */
namespace BT;

public sealed class ConEscort : OpenCondition
{
    public ConEscort() => tips = "条件节点:护送的xx检测";

    public void ConEscortInit(bool isTrue) => this.isTrue = isTrue;
}
