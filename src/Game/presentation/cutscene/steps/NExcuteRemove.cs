namespace DAruviva;

/// <summary>Removes the actors for the rest of the story.</summary>
public sealed class NExcuteRemove : NodeExcuteBase
{
    public override void Excuting(float deltaTime)
    {
        foreach (var actor in node.GetParent())
        {
            actor.SetRootPos(MovieExcute.Parked);
            actor.root = null;
        }
        ExcuteEnd();
    }
}
