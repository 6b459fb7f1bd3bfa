namespace DAruviva;

/// <summary>Shows a line of one of the node's parents; a character takes precedence over others.</summary>
public sealed class NExcuteDialog : NodeExcuteBase
{
    protected override void Begin()
    {
        var speaker = node.GetParent().Find(static parent => parent.mcType == NodeType.Character) ?? node.GetParent(0);
        mcDialog?.PlayDialog(node.value, speaker?.value ?? "", speaker?.root, node.value2, ExcuteEnd);
    }
}
