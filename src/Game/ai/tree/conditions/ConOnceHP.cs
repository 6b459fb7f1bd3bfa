namespace BT;

/// <summary>Whether its owner's HP have fallen to a limit.</summary>
public sealed class ConOnceHP : OnceCondition
{
    public int hpPercent = -80;

    public ConOnceHP() => tips = "条件节点:血量检测（仅一次）";

    public void ConOnceHPInit(bool isTrue, int hpPercent) => (this.isTrue, this.hpPercent) = (isTrue, hpPercent);

    protected override bool Happens(AICtrl agent) => agent.Entity.GetHpRate() <= HpBand.ToRate(hpPercent);
}
