namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>The point nearest to the ray, the first of equals; the ray's origin when there is none.</summary>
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

    /// <summary>Behind the ray's origin, the distance to the origin.</summary>
    public static float Distance(Vector3 point, Ray ray)
    {
        // Measured to the foot, not by the lengths' difference, which rounding can push below 0.
        var foot = CrossPoint(point, ray) ?? ray.Origin;
        return Vector3.Distance(point, foot);
    }

    /// <summary>The foot of the perpendicular from a point to the ray; none behind its origin.</summary>
    public static Vector3? CrossPoint(Vector3 point, Ray ray)
    {
        var along = Vector3.Dot(point - ray.Origin, ray.Direction);
        return along >= 0 ? ray.At(along) : null;
    }

    /// <summary>Compared exactly, by products: points of one height count as a line.</summary>
    public static bool CheckPointsInLine(Vector3 point0, Vector3 point1, Vector3 point2)
    {
        var a = point0 - point1;
        var b = point2 - point1;
        var product = a.X * b.Y * b.Z;
        return product == b.X * a.Y * b.Z && product == b.Y * (b.X * a.Z);
    }
}
