namespace BT;

/// <summary>Whether its owner's armor broke, and how many times; 0 for any number.</summary>
public sealed class ConBrokeArmor : ConditionNode
{
    public int count;

    /// <summary>Whether the flag for the break is cleared, so that the next break counts again.</summary>
    public bool resetBB;

    private int counter;

    public void ConBrokeArmorInit(int count, bool resetBB) => (this.count, this.resetBB) = (count, resetBB);

    public override void Renew()
    {
        base.Renew();
        counter = 0;
    }

    protected override bool IsMet(AICtrl agent)
    {
        if ((count > 0 && counter >= count) || !agent.BlackBoard.BeBrokeArmor) return false;
        if (resetBB) agent.BlackBoard.BeBrokeArmor = false;
        counter++;
        return true;
    }
}
