/*
 * Checks the owner's HP rate against a band of percents below full: -80 and -30 hold from 0.2 up
 * to, but not including, 0.7.
 */
namespace BT;

public sealed class ConHPPercent : ConditionNode
{
    public int hpMinPercent;
    public int hpMaxPercent;

    public ConHPPercent() => tips = "条件节点:血量检测（百分比）";

    public void ConHPPercentInit(bool isTrue, int hpMinPercent, int hpMaxPercent) =>
        (this.isTrue, this.hpMinPercent, this.hpMaxPercent) = (isTrue, hpMinPercent, hpMaxPercent);

    protected override bool IsMet(AICtrl agent) => HpBand.Holds(agent.Entity, hpMinPercent, hpMaxPercent);
}
