namespace DAruviva;

/// <summary>Shows speech bubbles, which stay for a time of their own.</summary>
public sealed class NExcuteHud : NodeExcuteBase
{
    protected override void Begin()
    {
        foreach (var speaker in node.GetParent())
        {
            if (speaker.mcType == NodeType.Character && speaker.root.IfExists() is { } head)
                mcDialog?.PlayHudDialog(node.value, head);
        }
        ExcuteEnd();
    }
}
