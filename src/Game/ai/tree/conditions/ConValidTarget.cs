/*
 * Met while the agent has a valid target; with onlyOnce, just the first success counts until
 * Renew.
 */
namespace BT;

public sealed class ConValidTarget : ConditionNode
{
    public bool onlyOnce;

    private bool hasSucceeded;

    public void ConValidTargetInit(bool isTrue, bool onlyOnce) => (this.isTrue, this.onlyOnce) = (isTrue, onlyOnce);

    public override void Renew()
    {
        base.Renew();
        hasSucceeded = false;
    }

    protected override bool IsMet(AICtrl agent)
    {
        if ((onlyOnce && hasSucceeded) || agent.GetCurrValidTarget() is null) return false;
        // The assignment is also the result, so a success is recorded even without onlyOnce.
        return hasSucceeded = true;
    }
}
