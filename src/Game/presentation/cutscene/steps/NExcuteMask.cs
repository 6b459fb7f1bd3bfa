namespace DAruviva;

/// <summary>Covers the screen with a text or a picture.</summary>
public sealed class NExcuteMask(bool isImg) : NodeExcuteBase
{
    protected override void Begin() => mcDialog?.PlayMask(node.value, isImg, ExcuteEnd);
}
