/*
 * Met at the first check where the agent reports InRange for the range, then not again until
 * Renew.
 */
namespace BT;

public sealed class ConOnceInRange : OnceCondition
{
    public float range;

    public void ConOnceInRangeInit(bool isTrue, float range) => (this.isTrue, this.range) = (isTrue, range);

    protected override bool Happens(AICtrl agent) => agent.InRange(range);
}
