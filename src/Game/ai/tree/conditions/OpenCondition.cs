namespace BT;

/// <summary>A condition that trees may name, but that is never true.</summary>
public abstract class OpenCondition : ConditionNode
{
    protected sealed override bool IsMet(AICtrl agent) => false;
}
