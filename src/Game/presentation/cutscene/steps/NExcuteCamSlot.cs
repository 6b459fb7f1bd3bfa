/*
 * Works in the late update and ends once the camera is within 0.1 units and nearly at the node's
 * angles, or when no camera exists.
 */
namespace DAruviva;

/// <summary>Moves the camera to a position and turns it there.</summary>
public sealed class NExcuteCamSlot : NodeExcuteBase
{
    private const float NearSquare = 0.01f;
    private const float DegreesByUnit = 10;

    private float speed;

    public override void ExcutingLateUpdate(float deltaTime)
    {
        var rotation = Space.FromAngles(node.rot);
        if ((camera.IfExists() ?? MovieExcute.AnyCamera)?.Object is { } moved)
        {
            // At speed 2 and 0.02 seconds the camera moves 0.04 units and turns 0.4 degrees; "at
            // once" uses steps large enough for any way.
            var (way, turn) = speed == AtOnce ? (float.MaxValue, 360) : (speed * deltaTime, speed * deltaTime * DegreesByUnit);
            moved.Rotation = MathTool.Towards(moved.Rotation, rotation, turn);
            moved.Position = MathTool.Towards(moved.Position, node.pos, way);
            if (MathTool.DistanceSquare(moved.Position, node.pos) > NearSquare
                || MathTool.Similarity(moved.Rotation, rotation) < Same) return;
        }
        ExcuteEnd();
    }

    protected override void Begin() => speed = ReadOrEnd(node.value);
}
