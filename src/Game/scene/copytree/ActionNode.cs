namespace CopyScene;

/// <summary>Does something, which stays under way unless the node says that it is over.</summary>
public abstract class ActionNode : BehaviorNode
{
    public override void execute(CopySceneCtrl agent) => state = State.PENDING;
}
