namespace BT;

/// <summary>Runs its children until one doesn't fail.</summary>
public class SelectorNode : RowNode
{
    public SelectorNode() => tips = "选择节点";

    public override string GetNodeName() => GetType() == typeof(SelectorNode) ? "选  择" : base.GetNodeName();

    public override State Excute(AICtrl agent) => RunWhile(State.FAIL, agent);
}
