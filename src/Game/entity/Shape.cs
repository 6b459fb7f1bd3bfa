namespace MORV.EntityExt;

/// <summary>
/// An area on the ground in which entities are searched. It contains an entity if it touches the entity's box; angles are
/// measured to the entity's centre.
/// </summary>
public readonly struct Shape
{
    private readonly Kind kind;
    private readonly Vector3 direction;
    private readonly float near;
    private readonly float far;
    private readonly float width;

    private Shape(Kind kind, Vector3 centre, Vector3 direction, float near, float far, float width) =>
        (this.kind, Centre, this.direction, this.near, this.far, this.width) = (kind, centre, direction, near, far, width);

    private enum Kind : byte
    {
        Ring,
        RingOfMiddles,
        Sector,
        Rectangle,
        Sphere,
    }

    public Vector3 Centre { get; }

    public static Shape Ring(Vector3 centre, float near, float far, bool bySize = true) =>
        new(bySize ? Kind.Ring : Kind.RingOfMiddles, centre, default, near, far, 0);

    /// <param name="angle">The whole angle of the sector, in degrees.</param>
    public static Shape Sector(Vector3 centre, Vector3 direction, float angle, float near, float far) =>
        new(Kind.Sector, centre, direction, near, far, angle * 0.5f);

    public static Shape Rectangle(Vector3 centre, Vector3 direction, float width, float near, float far) =>
        new(Kind.Rectangle, centre, direction, near, far, width * 0.5f);

    public static Shape Sphere(Vector3 centre, float radius) => new(Kind.Sphere, centre, default, 0, radius, 0);

    /// <summary>Whether the shape touches a circle of this radius; `distance` is measured from the shape's centre.</summary>
    public bool Holds(Vector3 point, float radius, out float distance)
    {
        var way = point - Centre;
        if (kind == Kind.Sphere)
        {
            distance = way.Length();
            return distance <= far + radius;
        }
        way.Y = 0;
        distance = way.Length();
        switch (kind)
        {
            case Kind.RingOfMiddles: return distance >= near && distance <= far;
            case Kind.Ring: return distance >= near - radius && distance <= far + radius;
            case Kind.Sector: return distance >= near - radius && distance <= far + radius && AngleTo(way) <= width;
            default:
                // An entity farther away than the corners isn't in the rectangle.
                if (!(distance <= Math.Abs(far) + Math.Abs(near) + width + 2 * radius)) return false;
                var (aside, ahead) = MathF.SinCos(AngleTo(way) * Space.DegreesToRadians);
                return aside * distance <= width + radius && ahead * distance <= far + radius
                    && ahead * distance >= near - radius;
        }
    }

    /// <summary>0 for a point at the centre.</summary>
    private float AngleTo(Vector3 way) =>
        way.LengthSquared() < Space.SameSquaredDistance ? 0 : Space.Angle(direction, way);
}
