namespace BT;

/// <summary>
/// Tries its children in random order until one doesn't fail. The last of the remaining children is
/// never drawn while others remain.
/// </summary>
public class RandomNode : ComponentNode
{
    private List<BTNode> candidates = [];
    private BTNode? runningNode;

    public RandomNode() => tips = "随机节点";

    public override string GetNodeName() => "随  机";

    public override void OnEnter(AICtrl agent) => runningNode = null;

    public override void OnExit(AICtrl agent) => runningNode = null;

    public override State Excute(AICtrl agent)
    {
        if (runningNode is not null) return runningNode.RunNode(agent);
        candidates.Clear();
        candidates.AddRange(childs);
        while (candidates.Count > 0)
        {
            var i = RandomSource.Range(0, candidates.Count - 1);
            var result = candidates[i].RunNode(agent);
            if (result != State.FAIL)
            {
                runningNode = candidates[i];
                return result;
            }
            candidates.RemoveAt(i);
        }
        return State.FAIL;
    }

    public override BTNode Clone()
    {
        var clone = (RandomNode)base.Clone();
        (clone.candidates, clone.runningNode) = ([], null);
        return clone;
    }
}
