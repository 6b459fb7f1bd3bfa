/*
 * Ends with FINISH at the first child that finishes, and with FAIL if none does or there are no
 * children.
 */
namespace CopyScene;

/// <summary>Tries its children until one succeeds.</summary>
public class SelectorNode : ComponentNode
{
    public SelectorNode() => tips = "选择节点";

    protected override bool checkState(CopySceneCtrl agent, State stat)
    {
        // A pending child counts as not successful, so the next one is tried in the same pass.
        if (stat != State.FINISH) return true;
        finish(agent, State.FINISH);
        return false;
    }

    protected override void moveEnd(CopySceneCtrl agent) => finish(agent, State.FAIL);
}
