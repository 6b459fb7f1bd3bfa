namespace DAruviva;

/// <summary>Paths, rotations and distances of a story's actors.</summary>
public static class MathTool
{
    /// <summary>A curve that starts at the first point, ends at the last one and is pulled towards all others.</summary>
    /// <param name="smoothness">Points of the curve for each given point.</param>
    public static Vector3[] MakeSmoothCurve(IReadOnlyList<Vector3> points, float smoothness)
    {
        var curve = new Vector3[points.Count * Math.Max(1, (int)MathF.Round(smoothness))];
        Span<Vector3> pulled = new Vector3[points.Count];
        for (var i = 0; i < curve.Length; i++)
        {
            for (var p = 0; p < points.Count; p++) pulled[p] = points[p];
            var share = curve.Length > 1 ? i / (curve.Length - 1f) : 0;
            for (var last = points.Count - 1; last > 0; last--)
                for (var p = 0; p < last; p++) pulled[p] = Vector3.Lerp(pulled[p], pulled[p + 1], share);
            curve[i] = pulled[0];
        }
        return curve;
    }

    public static float DistanceSquare(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b);

    public static float Distance(Vector3 a, Vector3 b) => Vector3.Distance(a, b);

    public static float DistanceXZSquare(Vector3 a, Vector3 b) => DistanceSquare(a with { Y = 0 }, b with { Y = 0 });

    public static float DistanceXZ(Vector3 a, Vector3 b) => MathF.Sqrt(DistanceXZSquare(a, b));

    public static float Square(float x) => x * x;

    public static Vector3 Direction(Vector3 origin, Vector3 target) => (target - origin).Normalized();

    public static Vector3 DirectionXZ(Vector3 origin, Vector3 target) => ((target - origin) with { Y = 0 }).Normalized();

    /// <param name="angle">Half the sector's angle, in radians.</param>
    public static bool IsInSector(Vector3 origin, Vector3 target, Vector3 forward, float angle) =>
        Vector3.Dot(Direction(origin, target), forward) > MathF.Cos(angle);

    /// <summary>Moves a point towards another by a distance, at most until it is there.</summary>
    internal static Vector3 Towards(Vector3 from, Vector3 to, float distance)
    {
        var away = Vector3.Distance(from, to);
        // At the target, the point stays there, even with a negative distance.
        return away <= Math.Max(distance, 0) ? to : from + (to - from) * (distance / away);
    }

    /// <summary>Turns a rotation towards another by an angle, at most until they are the same.</summary>
    internal static Quaternion Towards(Quaternion from, Quaternion to, float degrees)
    {
        var away = 2 * MathF.Acos(Math.Min(Similarity(from, to), 1)) * Space.RadiansToDegrees;
        degrees = Math.Max(degrees, 0);
        return away <= degrees ? to : Quaternion.Slerp(from, to, degrees / away);
    }

    /// <summary>1 if both rotations are the same.</summary>
    internal static float Similarity(Quaternion a, Quaternion b) => MathF.Abs(Quaternion.Dot(a, b));
}
