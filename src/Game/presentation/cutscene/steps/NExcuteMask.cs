namespace DAruviva;

/// <summary>Covers everything, with words or with a picture.</summary>
public sealed class NExcuteMask(bool isImg) : NodeExcuteBase
{
    protected override void Begin() => mcDialog?.PlayMask(node.value, isImg, ExcuteEnd);
}
