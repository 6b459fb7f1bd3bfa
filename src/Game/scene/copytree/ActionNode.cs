namespace CopyScene;

/// <summary>Performs an action, which stays pending unless the node finishes it.</summary>
public abstract class ActionNode : BehaviorNode
{
    public override void execute(CopySceneCtrl agent) => state = State.PENDING;
}
