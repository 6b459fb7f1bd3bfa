namespace DAruviva;

/// <summary>Moves an actor along a curve. The distance per frame does not depend on the frame's duration.</summary>
/// <param name="looksAtPlace">Whether the actor looks at the node's position all the time, instead of along the curve.</param>
public sealed class NExcuteCurve(bool looksAtPlace) : NodeExcuteBase
{
    private const float Smoothness = 30;
    private const float FrameShare = 0.02f;

    private Vector3[] way = [];
    private MCNode? actor;
    private float speed;
    private bool turns;
    private int next;

    public override void Excuting(float deltaTime)
    {
        var step = speed * FrameShare;
        var turning = deltaTime;
        while (next < way.Length && actor?.root.IfExists() is { } root)
        {
            if (looksAtPlace) root.LookAt(node.pos);
            else if (turns) TurnAlong(actor, way[next] - root.Position, speed * turning);
            // The step is compared with the square of the distance, and stories are made for that.
            var away = MathTool.DistanceSquare(root.Position, way[next]);
            if (step <= away)
            {
                root.Position = MathTool.Towards(root.Position, way[next], step);
                return;
            }
            turning = step - away;
            next++;
        }
        ExcuteEnd();
    }

    protected override void Begin()
    {
        turns = ReadOrEnd(node.value) == 0;
        speed = ReadOrEnd(node.value2);
        way = MathTool.MakeSmoothCurve(node.points, Smoothness);
        actor = node.GetParent().Find(IsCharactor);
    }
}
