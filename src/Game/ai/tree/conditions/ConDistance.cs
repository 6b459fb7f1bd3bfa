/*
 * Measures no distance: the inherited check returns false for any agent.
 */
namespace BT;

public sealed class ConDistance : OpenCondition
{
    public ConDistance() => tips = "条件节点:距离检测";

    public void ConDistanceInit(bool isTrue) => this.isTrue = isTrue;
}
