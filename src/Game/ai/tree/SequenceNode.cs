namespace BT;

/// <summary>Runs its children until one doesn't succeed.</summary>
public class SequenceNode : RowNode
{
    public SequenceNode() => tips = "顺序节点";

    public override string GetNodeName() => GetType() == typeof(SequenceNode) ? "顺  序" : base.GetNodeName();

    public override State Excute(AICtrl agent) => RunWhile(State.SUCCESS, agent);
}
