/*
 * Turns each actor by at most speed times frame time, or fully with -1, until its rotation nearly
 * matches the node's.
 */
namespace DAruviva;

/// <summary>Turns the actors to the same angles.</summary>
public sealed class NExcuteRotation : NExcuteActors
{
    protected override bool Act(MCNode actor, SceneObject root, float deltaTime)
    {
        var to = Space.FromAngles(node.rot);
        root.Rotation = Speed == AtOnce ? to : MathTool.Towards(root.Rotation, to, Speed * deltaTime);
        return MathTool.Similarity(root.Rotation, to) >= Same;
    }
}
