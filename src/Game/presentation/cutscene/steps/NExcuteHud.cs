namespace DAruviva;

/// <summary>Bubbles over people's heads. They stay for their own time.</summary>
public sealed class NExcuteHud : NodeExcuteBase
{
    protected override void Begin()
    {
        foreach (var speaker in node.GetParent())
            if (speaker.mcType == NodeType.Character && speaker.root.IfExists() is { } head) mcDialog?.PlayHudDialog(node.value, head);
        ExcuteEnd();
    }
}
