namespace GameBase.UtilsExt;

/// <summary>
/// Helpers of core and scripts for positions on the ground, scene objects and small values. Angles are in degrees.
/// </summary>
[ForScripts]
public static partial class UtilsExtends
{
    private const double NearDifference = 0.05f;

    /// <summary>The horizontal direction; zero for a vertical vector.</summary>
    public static Vector3 NormalizeOnXZ(this Vector3 v) => OnGround(v).Normalized();

    /// <summary>The horizontal direction; `standby` for a vertical vector.</summary>
    public static Vector3 NormalizeOnXZ(this Vector3 v, Vector3 standby)
    {
        var direction = v.NormalizeOnXZ();
        return direction == Vector3.Zero ? standby.NormalizeOnXZ() : direction;
    }

    /// <summary>The squared distance in three dimensions.</summary>
    public static float DistanceSquare(this Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b);

    public static float DistanceOnXZ(this Vector3 a, Vector3 b) => MathF.Sqrt(a.DistanceOnXZSquare(b));

    public static float DistanceOnXZSquare(this Vector3 a, Vector3 b) => a.SubOnXZ(b).LengthSquared();

    /// <summary>The horizontal part of start minus end.</summary>
    public static Vector3 SubOnXZ(this Vector3 start, Vector3 end) => OnGround(start - end);

    /// <summary>The horizontal direction from one point to another; zero if one is above the other.</summary>
    public static Vector3 DirOnXZ(this Vector3 from, Vector3 to) => (to - from).NormalizeOnXZ();

    /// <summary>The horizontal direction from one point to another; `standby`, unchanged, if one is above the other.</summary>
    public static Vector3 DirOnXZ(this Vector3 from, Vector3 to, Vector3 standby)
    {
        var direction = from.DirOnXZ(to);
        return direction == Vector3.Zero ? standby : direction;
    }

    /// <summary>
    /// The angle between two directions, 0 to 180, with the first one at the second one's height; 90 if one has no length.
    /// </summary>
    public static float AngleOnXZ(this Vector3 a, Vector3 b)
    {
        var cosine = Vector3.Dot((a with { Y = b.Y }).Normalized(), b.Normalized());
        return MathF.Acos(Math.Clamp(cosine, -1, 1)) * Space.RadiansToDegrees;
    }

    /// <summary>The dot product, with the first vector at the second one's height.</summary>
    public static float DotOnXZ(this Vector3 a, Vector3 b) => Vector3.Dot(a with { Y = b.Y }, b);

    /// <summary>Whether two points differ by more than 0.05 along any axis.</summary>
    public static bool VectorNotNear(this Vector3 a, in Vector3 b) => IsFar(a.X, b.X) || IsFar(a.Y, b.Y) || IsFar(a.Z, b.Z);

    private static bool IsFar(double a, double b) => Math.Abs(a - b) > NearDifference;

    private static Vector3 OnGround(Vector3 v) => new(v.X, 0, v.Z);
}
