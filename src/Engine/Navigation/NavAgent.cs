using System.Numerics;

namespace Engine;

/// <summary>Walks its object along the navigation mesh. It moves the object itself, whatever capsule stands beside it.</summary>
public sealed partial class NavAgent : Component
{
    internal static readonly List<NavAgent> Running = [];

    /// <summary>A shorter way is none: far from the origin a position may not change by so little.</summary>
    private const float ShortestWay = 1e-4f;

    private readonly List<Vector3> corners = new(32);
    private NavMesh? ground;
    private int next;
    private int place = -1;
    private float speed;

    [Stored] public float Speed { get; set; } = 3.5f;

    [Stored] public float Acceleration { get; set; } = 8;

    /// <summary>Degrees a second towards the direction of the way.</summary>
    [Stored] public float TurnSpeed { get; set; } = 120;

    /// <summary>It has arrived when so much of the way is left.</summary>
    [Stored] public float StoppingDistance { get; set; }

    [Stored] public bool BrakesAtEnd { get; set; } = true;

    [Stored] public float Radius { get; set; } = 0.5f;

    public bool HasPath => next < corners.Count;

    public Vector3 Velocity { get; private set; }

    public Vector3 Destination { get; private set; }

    /// <summary>The corners of the way, the start first.</summary>
    public IReadOnlyList<Vector3> Corners => corners;

    public bool IsOnMesh => NavGround.Current is { } mesh && mesh.FieldAt(Object.Position, place) >= 0;

    /// <summary>Along the way; 0 without one.</summary>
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

    /// <summary>Sets out at once, as near to the target as a way leads; false on a scene without ground.</summary>
    public bool GoTo(Vector3 target)
    {
        Destination = target;
        ground = NavGround.Current;
        if (ground is not { } mesh || !mesh.FindPath(Object.Position, target, corners, asNearAsPossible: true))
        {
            Stop();
            return false;
        }
        next = 1;
        return true;
    }

    /// <summary>Takes a way that was found before.</summary>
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

    /// <summary>Puts the object there, without a way.</summary>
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
        Stop();
    }

    private void Walk(float seconds)
    {
        // A door has been opened or shut: the way may be another now.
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
            var toCorner = corners[next] - at;
            var distance = toCorner.Length();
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
