namespace CopyScene;

/// <summary>Runs all its children, whatever their results.</summary>
public class GroupNode : ComponentNode
{
    public GroupNode() => tips = "组合";

    protected override bool checkState(CopySceneCtrl agent, State stat) => true;

    protected override void moveEnd(CopySceneCtrl agent) => finish(agent, State.FINISH);
}
