namespace DAruviva;

/// <summary>Turns the actors towards a point. With a speed of -1 only the first one turns, at once.</summary>
public sealed class NExcuteLookAt : NExcuteActors
{
    protected override bool Act(MCNode actor, SceneObject root, float deltaTime)
    {
        if (Speed == AtOnce)
        {
            root.LookAt(node.pos);
            ExcuteEnd();
            return true;
        }
        var direction = (node.pos - root.Position).Normalized();
        if (direction == Vector3.Zero) return true;
        root.Rotation = MathTool.Towards(root.Rotation, Space.LookRotation(direction), Speed * deltaTime);
        return Vector3.Dot(direction, root.Forward) >= Same;
    }
}
