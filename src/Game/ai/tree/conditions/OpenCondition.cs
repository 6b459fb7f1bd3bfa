namespace BT;

/// <summary>A name that trees may use; nothing is asked behind it, so it is never met.</summary>
public abstract class OpenCondition : ConditionNode
{
    protected sealed override bool IsMet(AICtrl agent) => false;
}
