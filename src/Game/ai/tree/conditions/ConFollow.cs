/*
 * Takes only isTrue as a setting; the inherited check itself stays false.
 */
namespace BT;

public sealed class ConFollow : OpenCondition
{
    public ConFollow() => tips = "条件节点:跟随检测";

    public void ConFollowInit(bool isTrue) => this.isTrue = isTrue;
}
