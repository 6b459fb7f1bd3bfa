/*
 * Applies the HP band to the agent's current target, and is not met without one. Bounds of -50 and
 * 0 hold from half to just under full HP.
 */
namespace BT;

public sealed class ConTargetHPPercent : ConditionNode
{
    public int hpMinPercent;
    public int hpMaxPercent;

    public void ConTargetHPPercentInit(bool isTrue, int hpMinPercent, int hpMaxPercent) =>
        (this.isTrue, this.hpMinPercent, this.hpMaxPercent) = (isTrue, hpMinPercent, hpMaxPercent);

    protected override bool IsMet(AICtrl agent) =>
        agent.GetCurrValidTarget() is { } target && HpBand.Holds(target, hpMinPercent, hpMaxPercent);
}
