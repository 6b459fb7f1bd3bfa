/*
 * Its check is not met whatever the agent's state; only isTrue can be set.
 */
namespace BT;

public sealed class ConAttr : OpenCondition
{
    public ConAttr() => tips = "条件节点:属性检测";

    public void ConAttrInit(bool isTrue) => this.isTrue = isTrue;
}
