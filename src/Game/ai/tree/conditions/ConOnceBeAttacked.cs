/*
 * Met at the first check that finds the owner's HP below the maximum, then not again until Renew.
 */
namespace BT;

public sealed class ConOnceBeAttacked : OnceCondition
{
    public void ConOnceBeAttackedInit(bool isTrue) => this.isTrue = isTrue;

    protected override bool Happens(AICtrl agent) => agent.Entity.Hp < agent.Entity.MaxHp;
}
