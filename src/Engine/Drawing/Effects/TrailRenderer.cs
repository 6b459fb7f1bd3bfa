using System.Numerics;

namespace Engine;

/// <summary>Leaves a ribbon behind its object, which fades after some seconds.</summary>
public sealed partial class TrailRenderer : SceneRenderer
{
    private static readonly List<TrailRenderer> Stepping = [];

    private readonly Queue<(Vector3 Position, double Time)> marks = new();
    private Vector3 lastMark;
    private Bounds bounds = Bounds.Empty;

    /// <summary>Seconds until a part of the trail disappears.</summary>
    [Stored] public float Life { get; set; } = 0.5f;

    /// <summary>The width at the object.</summary>
    [Stored] public float StartWidth { get; set; } = 0.3f;

    [Stored] public float EndWidth { get; set; }

    /// <summary>The colours from the object to the trail's end.</summary>
    [Stored] public ColorRamp? Colors { get; set; }

    /// <summary>The distance between two points of the trail.</summary>
    [Stored] public float MarkDistance { get; set; } = 0.1f;

    public override Bounds WorldBounds => marks.Count == 0 ? Bounds.Empty : bounds.With(Object.Position);

    public void Clear()
    {
        marks.Clear();
        bounds = Bounds.Empty;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Stepping.Add(this);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Stepping.Remove(this);
        Clear();
    }

    internal static void StepAll()
    {
        for (var i = 0; i < Stepping.Count; i++) Stepping[i].Step();
    }

    internal override void Collect(DrawList list)
    {
        if (marks.Count == 0 || MaterialOf(0) is not { } material) return;
        var points = Ribbon.Take(marks.Count + 1);
        var at = marks.Count;
        foreach (var (position, time) in marks) points[at--] = PointAt(position, (float)(Clock.ScaledTime - time));
        points[0] = PointAt(Object.Position, 0);
        Ribbon.Add(list, this, material, points);
    }

    internal override void Draw(ShaderProgram program, in DrawItem item) => Ribbon.Draw(program, in item);

    private RibbonPoint PointAt(Vector3 position, float age)
    {
        var share = Math.Clamp(age / Math.Max(Life, 1e-3f), 0, 1);
        return new RibbonPoint
        {
            Position = position,
            Width = StartWidth + (EndWidth - StartWidth) * share,
            Color = (Colors?.Evaluate(share) ?? Color.White).ToBytes(),
            Along = share,
        };
    }

    private void Step()
    {
        while (marks.TryPeek(out var oldest) && Clock.ScaledTime - oldest.Time > Life) marks.Dequeue();
        var position = Object.Position;
        if (marks.Count == 0 || Vector3.DistanceSquared(position, lastMark) >= MarkDistance * MarkDistance)
        {
            // An object at rest leaves no trail, and the next one starts where the first frame of movement ends.
            if (marks.Count == 0 && position == lastMark) return;
            marks.Enqueue((position, Clock.ScaledTime));
            lastMark = position;
        }
        bounds = Bounds.Empty;
        foreach (var mark in marks) bounds = bounds.With(mark.Position);
        var reach = new Vector3(Math.Max(StartWidth, EndWidth));
        bounds = new Bounds(bounds.Min - reach, bounds.Max + reach);
    }
}
