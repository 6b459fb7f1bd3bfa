namespace DAruviva;

/// <summary>Where a story begins. Without anything to follow, it waits for the player to skip it.</summary>
public sealed class NExcuteEntry : NodeExcuteBase
{
    public override void Excuting(float deltaTime)
    {
        if (node.child.Count > 0) ExcuteEnd();
    }
}
