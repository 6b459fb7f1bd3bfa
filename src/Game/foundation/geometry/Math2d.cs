namespace GameBase.MathExt;

/// <summary>
/// Overlaps and intersections of circles, segments, sectors and boxes in the plane. Touching counts as overlapping.
/// </summary>
public static partial class Math2d
{
    public static float VectorDot(Vector2 a, Vector2 b) => Vector2.Dot(a, b);

    public static bool CollisionTest(in Circle circle1, in Circle circle2)
    {
        var reach = circle1.radius + circle2.radius;
        return Vector2.DistanceSquared(circle1.center, circle2.center) <= reach * reach;
    }

    public static bool CollisionTest(in Circle circle, in LineSegment line)
    {
        Closest_LineSegment_Circle(circle, line, out var nearest);
        return Contains(circle, nearest);
    }

    public static bool CollisionTest(in Sector sector, in Circle circle)
    {
        if (!CollisionTest(sector.ToCircle(), circle)) return false;
        var toCircle = (circle.center - sector.center).Normalized();
        return Vector2.Dot(sector.dir, toCircle) >= sector.cosHalfAngle
            || CollisionTest(circle, EdgeAlong(sector, sector.sideDir1))
            || CollisionTest(circle, EdgeAlong(sector, sector.sideDir2));
    }

    public static bool CollisionTest(in Obb obb, in Circle circle) => Contains(circle, ClosestPointOnObb(obb, circle.center));

    /// <summary>The point of the segment that is nearest to the circle's centre.</summary>
    public static void Closest_LineSegment_Circle(in Circle circle, in LineSegment line, out Vector2 point)
    {
        var way = line.end - line.start;
        var fromStart = Vector2.Dot(circle.center - line.start, way);
        var fromEnd = Vector2.Dot(circle.center - line.end, way);
        if (fromStart <= 0) point = line.start;
        else if (fromEnd >= 0) point = line.end;
        else point = line.start + way * (fromStart / way.LengthSquared());
    }

    /// <summary>The nearest point of the box; a point inside is returned unchanged.</summary>
    public static Vector2 ClosestPointOnObb(in Obb obb, Vector2 pt)
    {
        var offset = pt - obb.center;
        var side = TurnLeft(obb.axis);
        var along = Math.Clamp(Vector2.Dot(offset, obb.axis), -obb.exterts.Y, obb.exterts.Y);
        var across = Math.Clamp(Vector2.Dot(offset, side), -obb.exterts.X, obb.exterts.X);
        return obb.center + obb.axis * along + side * across;
    }

    /// <summary>Whether a point is on the segment. The tolerance grows with the segment's length.</summary>
    public static bool IsPointOnSegment(Vector2 point, Vector2 start, Vector2 end)
    {
        var way = end - start;
        var offset = point - start;
        return Vector2.Dot(offset, way) >= 0
            && MathF.Abs(Vector2.Dot(offset, TurnLeft(way))) < 1e-5f
            && offset.LengthSquared() <= way.LengthSquared();
    }

    /// <summary>
    /// The intersections of a segment with a circle, from the segment's start. Null if its line misses the circle or only touches
    /// it outside the segment; empty if the line intersects the circle outside the segment.
    /// </summary>
    public static Vector2[]? Intersect_LineSegment_Circle(in Circle circle, in LineSegment line)
    {
        var (start, end) = (line.start, line.end);
        var way = end - start;
        if (way.LengthSquared() <= float.Epsilon)
            return Vector2.DistanceSquared(start, circle.center) < circle.radius * circle.radius ? [start] : null;

        var side = TurnLeft(way).Normalized();
        var height = Vector2.Dot(start - circle.center, side);
        var foot = circle.center + side * height;
        if (MathF.Abs(height) > circle.radius) return null;
        if (MathF.Abs(height) == circle.radius) return IsBetween(foot) ? [foot] : null;

        var half = new Vector2(side.Y, -side.X) * MathF.Sqrt(circle.radius * circle.radius - height * height);
        var (first, second) = (foot - half, foot + half);
        return (IsBetween(first), IsBetween(second)) switch
        {
            (true, true) => [first, second],
            (true, false) => [first],
            (false, true) => [second],
            _ => [],
        };

        bool IsBetween(Vector2 point) => Vector2.Dot(start - point, end - point) <= 0;
    }

    /// <summary>
    /// The intersections of the infinite line through a segment with a circle: from left to right, on vertical lines upwards.
    /// </summary>
    public static Vector2[]? Intersect_Line_Circle(in Circle circle, in LineSegment line)
    {
        var start = line.start - circle.center;
        var way = line.end - line.start;
        var squaredRadius = circle.radius * circle.radius;
        if (MathF.Abs(way.X) <= float.Epsilon)
        {
            var room = squaredRadius - start.X * start.X;
            return Spread(circle.center + new Vector2(start.X, 0), Vector2.UnitY, room, MathF.Sqrt(room));
        }
        // Inserting y = slope · x + height into the circle's equation gives a quadratic equation for x.
        var slope = way.Y / way.X;
        var height = start.Y - slope * start.X;
        var steepness = slope * slope + 1;
        var middle = -slope * height / steepness;
        var discriminant = squaredRadius * steepness - height * height;
        return Spread(circle.center + new Vector2(middle, slope * middle + height), new Vector2(1, slope),
            discriminant, MathF.Sqrt(discriminant) / steepness);
    }

    private static Vector2[]? Spread(Vector2 middle, Vector2 direction, float room, float distance) => room switch
    {
        > 0 => [middle - direction * distance, middle + direction * distance],
        0 => [middle],
        _ => null,
    };

    private static LineSegment EdgeAlong(in Sector sector, Vector2 side) =>
        new() { start = sector.center, end = sector.center + side * sector.radius };

    private static bool Contains(in Circle circle, Vector2 point) =>
        Vector2.DistanceSquared(point, circle.center) <= circle.radius * circle.radius;

    private static Vector2 TurnLeft(Vector2 vector) => new(-vector.Y, vector.X);
}
