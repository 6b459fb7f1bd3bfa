/*
 * Each actor counts as arrived within 0.1 units of the node's position, the square root of
 * NearSquare. A second value of 0 makes actors turn along their way; one that is no integer ends
 * the step.
 */
namespace DAruviva;

/// <summary>Moves the actors to a place.</summary>
public sealed class NExcuteMove : NExcuteActors
{
    private const float NearSquare = 0.01f;

    private bool turns;

    protected override void Begin()
    {
        base.Begin();
        if (!TryRead(node.value2, out int keepsFacing)) ExcuteEnd();
        turns = keepsFacing == 0;
    }

    protected override bool Act(MCNode actor, SceneObject root, float deltaTime)
    {
        if (Speed == AtOnce)
        {
            root.Position = node.pos;
            return true;
        }
        root.Position = MathTool.Towards(root.Position, node.pos, Speed * deltaTime);
        if (turns) TurnAlong(actor, node.pos - root.Position, Speed * deltaTime);
        return MathTool.DistanceSquare(root.Position, node.pos) <= NearSquare;
    }
}
