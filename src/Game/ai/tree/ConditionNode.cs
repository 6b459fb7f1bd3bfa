namespace BT;

/// <summary>Checks a condition of its owner, the target, the fight or the scene.</summary>
public abstract class ConditionNode : BehaviorNode
{
    /// <summary>If false, the result is inverted.</summary>
    public bool isTrue = true;

    public override State RunNode(AICtrl input)
    {
        var result = base.RunNode(input);
        if (isTrue || input.HasLeft) return result;
        return result == State.SUCCESS ? State.FAIL : State.SUCCESS;
    }

    public override State Excute(AICtrl agent) => IsMet(agent) ? State.SUCCESS : State.FAIL;

    protected abstract bool IsMet(AICtrl agent);
}
