namespace DAruviva;

/// <summary>Moves or turns the actors among the node's parents; ends when all have arrived.</summary>
public abstract class NExcuteActors : NodeExcuteBase
{
    protected float Speed { get; private set; }

    public override void Excuting(float deltaTime)
    {
        var isDone = true;
        foreach (var actor in node.GetParent())
        {
            if (actor.root.IfExists() is not { } root) continue;
            isDone &= Act(actor, root, deltaTime);
            if (IsOver) return;
        }
        if (isDone) ExcuteEnd();
    }

    protected override void Begin() => Speed = ReadOrEnd(node.value);

    /// <summary>Moves the actor for one frame; true once it has arrived.</summary>
    protected abstract bool Act(MCNode actor, SceneObject root, float deltaTime);
}
