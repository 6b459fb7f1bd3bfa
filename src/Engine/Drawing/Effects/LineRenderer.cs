using System.Numerics;

namespace Engine;

/// <summary>Draws a ribbon through given points: beams, borders, lines for aiming.</summary>
public sealed partial class LineRenderer : SceneRenderer
{
    [Stored] public List<Vector3> Points { get; set; } = [];

    [Stored] public float StartWidth { get; set; } = 0.1f;

    [Stored] public float EndWidth { get; set; } = 0.1f;

    [Stored] public ColorRamp? Colors { get; set; }

    /// <summary>Whether the points are world positions; otherwise they are relative to the object.</summary>
    [Stored] public bool InWorldSpace { get; set; } = true;

    /// <summary>Whether the last point is connected to the first one.</summary>
    [Stored] public bool IsClosed { get; set; }

    public override Bounds WorldBounds
    {
        get
        {
            var bounds = Bounds.Empty;
            foreach (var point in Points) bounds = bounds.With(ToWorld(point));
            var reach = new Vector3(Math.Max(StartWidth, EndWidth));
            return bounds.IsEmpty ? bounds : new Bounds(bounds.Min - reach, bounds.Max + reach);
        }
    }

    /// <summary>Sets a point; missing points before it are added at the same position.</summary>
    public void SetPoint(int index, Vector3 position)
    {
        while (Points.Count <= index) Points.Add(position);
        Points[index] = position;
    }

    internal override void Collect(DrawList list)
    {
        if (Points.Count < 2 || MaterialOf(0) is not { } material) return;
        var points = Ribbon.Take(Points.Count + (IsClosed ? 1 : 0));
        for (var i = 0; i < points.Length; i++)
        {
            var share = i / (float)(points.Length - 1);
            points[i] = new RibbonPoint
            {
                Position = ToWorld(Points[i % Points.Count]),
                Width = StartWidth + (EndWidth - StartWidth) * share,
                Color = (Colors?.Evaluate(share) ?? Color.White).ToBytes(),
                Along = share,
            };
        }
        Ribbon.Add(list, this, material, points);
    }

    internal override void Draw(ShaderProgram program, in DrawItem item) => Ribbon.Draw(program, in item);

    private Vector3 ToWorld(Vector3 point) => InWorldSpace ? point : Object.PointToWorld(point);
}
