namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>The point nearest to the ray, the first one of several; the ray's origin without points.</summary>
    public static Vector3 GetNearestNodeFromRay(List<Vector3>? nodes, Ray ray, ref float minDistance)
    {
        var nearest = ray.Origin;
        if (nodes is null) return nearest;
        minDistance = float.MaxValue;
        foreach (var node in nodes)
        {
            var distance = Distance(node, ray);
            if (!(distance < minDistance)) continue;
            minDistance = distance;
            nearest = node;
        }
        return nearest;
    }

    /// <summary>The distance of a point from a ray; behind the ray's origin, the distance from the origin.</summary>
    public static float Distance(Vector3 point, Ray ray)
    {
        // Measured to the foot, since a difference of lengths could become negative by rounding.
        var foot = CrossPoint(point, ray) ?? ray.Origin;
        return Vector3.Distance(point, foot);
    }

    /// <summary>The foot of the perpendicular from a point to the ray; null if it is behind the ray's origin.</summary>
    public static Vector3? CrossPoint(Vector3 point, Ray ray)
    {
        var along = Vector3.Dot(point - ray.Origin, ray.Direction);
        return along >= 0 ? ray.At(along) : null;
    }

    /// <summary>
    /// Whether three points are on a line, compared exactly by products. Points of the same height count as a line.
    /// </summary>
    public static bool CheckPointsInLine(Vector3 point0, Vector3 point1, Vector3 point2)
    {
        var a = point0 - point1;
        var b = point2 - point1;
        var product = a.X * b.Y * b.Z;
        return product == b.X * a.Y * b.Z && product == b.Y * (b.X * a.Z);
    }
}
