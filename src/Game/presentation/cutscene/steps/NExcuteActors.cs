namespace DAruviva;

/// <summary>Moves or turns everybody among the node's parents; over as soon as all are where they should be.</summary>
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

    /// <summary>The answer is whether he is there.</summary>
    protected abstract bool Act(MCNode actor, SceneObject root, float deltaTime);
}
