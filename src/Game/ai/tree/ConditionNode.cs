namespace BT;

/// <summary>Judges something about its owner, its target, the fight or the scene.</summary>
public abstract class ConditionNode : BehaviorNode
{
    /// <summary>Off, the answer is turned round.</summary>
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
