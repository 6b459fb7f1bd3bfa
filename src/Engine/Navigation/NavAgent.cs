using System.Numerics;

namespace Engine;

/// <summary>
/// Moves its object along the navigation mesh. It sets the position directly and ignores capsule controllers on the object.
/// </summary>
public sealed partial class NavAgent : Component
{
    internal static readonly List<NavAgent> Running = [];

    /// <summary>Shorter distances count as 0, since far from the origin a position can't change by so little.</summary>
    private const float ShortestWay = 1e-4f;

    /// <summary>
    /// An agent farther beside the mesh first walks onto it: between the agent and the path there may be an obstacle.
    /// </summary>
    private const float FarBeside = 0.4f;

    private readonly List<Vector3> corners = new(32);
    private NavMesh? ground;
    private int next;
    private int place = -1;
    private float speed;

    [Stored] public float Speed { get; set; } = 3.5f;

    [Stored] public float Acceleration { get; set; } = 8;

    /// <summary>Rotation in degrees a second, towards the direction of movement.</summary>
    [Stored] public float TurnSpeed { get; set; } = 120;

    /// <summary>The remaining distance at which the agent has arrived.</summary>
    [Stored] public float StoppingDistance { get; set; }

    [Stored] public bool BrakesAtEnd { get; set; } = true;

    [Stored] public float Radius { get; set; } = 0.5f;

    public bool HasPath => next < corners.Count;

    public Vector3 Velocity { get; private set; }

    public Vector3 Destination { get; private set; }

    /// <summary>The corners of the path, starting with its start.</summary>
    public IReadOnlyList<Vector3> Corners => corners;

    public bool IsOnMesh => NavGround.Current is { } mesh && mesh.FieldAt(Object.Position, place) >= 0;

    /// <summary>The length of the remaining path; 0 without one.</summary>
    public float RemainingDistance
    {
        get
        {
            if (!HasPath) return 0;
            var left = Vector3.Distance(Object.Position, corners[next]);
            for (var i = next; i + 1 < corners.Count; i++) left += Vector3.Distance(corners[i], corners[i + 1]);
            return left;
        }
    }

    /// <summary>Starts to walk to the point that is nearest to the target on the mesh; false in a scene without a mesh.</summary>
    public bool GoTo(Vector3 target)
    {
        Destination = target;
        ground = NavGround.Current;
        if (ground is not { } mesh || !mesh.FindPath(Object.Position, target, corners, asNearAsPossible: true))
        {
            Stop();
            return false;
        }
        var aside = (corners[0] - Object.Position) with { Y = 0 };
        next = aside.Length() > FarBeside ? 0 : 1;
        return true;
    }

    /// <summary>Follows a path that was found earlier.</summary>
    public void Follow(IReadOnlyList<Vector3> path)
    {
        ground = NavGround.Current;
        corners.Clear();
        for (var i = 0; i < path.Count; i++) corners.Add(path[i]);
        next = Math.Min(1, corners.Count);
        if (path.Count > 0) Destination = path[^1];
    }

    public void Stop()
    {
        corners.Clear();
        next = 0;
        speed = 0;
        Velocity = Vector3.Zero;
    }

    /// <summary>Moves the object to a position at once.</summary>
    public void Warp(Vector3 position)
    {
        Stop();
        Object.Position = position;
        place = -1;
    }

    internal static void StepAll()
    {
        for (var i = Running.Count - 1; i >= 0; i--)
        {
            if (i >= Running.Count || !Running[i].HasPath) continue;
            try
            {
                Running[i].Walk(Clock.FrameTime);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
    }

    protected override void OnEnable() => Running.Add(this);

    protected override void OnDisable()
    {
        Running.Remove(this);
        // An agent that is only hidden walks on when it is shown again.
        if (!Enabled) Stop();
    }

    private void Walk(float seconds)
    {
        // A door was opened or closed, so find the path again.
        if (NavGround.Current is { } now && now != ground && !GoTo(Destination)) return;
        var left = RemainingDistance - StoppingDistance;
        if (left <= ShortestWay)
        {
            Stop();
            return;
        }
        speed = Math.Min(speed + Acceleration * seconds, Speed);
        if (BrakesAtEnd) speed = Math.Min(speed, MathF.Sqrt(2 * Acceleration * left) + 0.05f);
        var start = Object.Position;
        var at = start;
        var way = Math.Min(speed * seconds, left);
        while (way > 0 && next < corners.Count)
        {
            // Measured from above: where the path bends at a step, the corner may lie on the other level.
            var toCorner = corners[next] - at;
            var distance = (toCorner with { Y = 0 }).Length();
            if (distance > way)
            {
                at += toCorner * (way / distance);
                break;
            }
            at = corners[next++];
            way -= distance;
        }
        if (NavGround.Current is { } mesh && (place = mesh.FieldAt(at, place)) >= 0)
            at.Y = mesh.Fields[place].HeightAt(at.X, at.Z);
        Object.Position = at;
        if (seconds > 0) Velocity = (at - start) / seconds;
        Turn(at - start, seconds);
        if (next >= corners.Count) Stop();
    }

    private void Turn(Vector3 way, float seconds)
    {
        var target = Space.LookRotation(new Vector3(way.X, 0, way.Z), Vector3.UnitY, Object.Rotation);
        var angle = Space.Angle(Object.Forward, Vector3.Transform(Vector3.UnitZ, target));
        var most = TurnSpeed * seconds;
        Object.Rotation = angle <= most ? target : Quaternion.Slerp(Object.Rotation, target, most / angle);
    }
}
