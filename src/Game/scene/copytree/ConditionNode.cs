/*
 * Decides its result at once from condition, so it is never left pending after execute.
 */
namespace CopyScene;

/// <summary>Succeeds when its condition holds.</summary>
public abstract class ConditionNode : BehaviorNode
{
    /// <summary>
    /// False inverts the test: the node then succeeds when condition returns false.
    /// </summary>
    public bool isTrue = true;

    public override void execute(CopySceneCtrl agent) => finish(agent, condition(agent) == isTrue ? State.FINISH : State.FAIL);

    public virtual bool condition(CopySceneCtrl agent) => false;
}
