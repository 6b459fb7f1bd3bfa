namespace BT;

/// <summary>A condition that can be true only once in its owner's life.</summary>
public abstract class OnceCondition : ConditionNode
{
    private bool isFirst = true;

    public override void Renew()
    {
        base.Renew();
        isFirst = true;
    }

    protected sealed override bool IsMet(AICtrl agent)
    {
        if (!isFirst || !Happens(agent)) return false;
        isFirst = false;
        return true;
    }

    protected abstract bool Happens(AICtrl agent);
}
