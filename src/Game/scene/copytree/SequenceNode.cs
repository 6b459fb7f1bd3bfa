/*
 * Ends with FAIL at the first child that fails, otherwise with FINISH, even without children.
 */
namespace CopyScene;

/// <summary>Runs its children until one fails.</summary>
public class SequenceNode : ComponentNode
{
    public SequenceNode() => tips = "顺序节点";

    protected override bool checkState(CopySceneCtrl agent, State stat)
    {
        // Only FAIL stops the run: after FINISH, PENDING, FINISH the sequence itself ends with
        // FINISH.
        if (stat != State.FAIL) return true;
        finish(agent, State.FAIL);
        return false;
    }

    protected override void moveEnd(CopySceneCtrl agent) => finish(agent, State.FINISH);
}
