namespace DAruviva;

/// <summary>The start of a story. Without a following step, the story waits until the player skips it.</summary>
public sealed class NExcuteEntry : NodeExcuteBase
{
    public override void Excuting(float deltaTime)
    {
        if (node.child.Count > 0) ExcuteEnd();
    }
}
