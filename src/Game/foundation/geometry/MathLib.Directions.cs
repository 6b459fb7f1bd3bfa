namespace GameBase.MathExt;

public static partial class MathLib
{
    /// <summary>The heading from 0 to 2π, measured from +z towards +x; π/2 for a direction without one.</summary>
    public static float CalculateYaw(Vector3 dir)
    {
        var flat = Flatten(dir).Normalized();
        var angle = MathF.Acos(Math.Clamp(flat.Z, -1, 1));
        return flat.X < 0 ? PI2 - angle : angle;
    }

    /// <summary>The angle below the horizon; for upward directions 2π less the angle above it.</summary>
    public static float CalculatePitch(Vector3 dir)
    {
        var angle = MathF.Acos(Math.Clamp(Vector3.Dot(Flatten(dir).Normalized(), dir.Normalized()), -1, 1));
        return dir.Y > 0 ? PI2 - angle : angle;
    }

    public static float NormalizeAngle(float degree) => WrapPositive(degree, 360);

    public static float NormalizeRadian(float radian) => WrapPositive(radian, PI2);

    /// <summary>The horizontal direction between two points; -x if one is directly above the other.</summary>
    public static Vector3 GetDirection_XOZ(in Vector3 start, in Vector3 end)
    {
        var way = Flatten(end - start);
        return way.LengthSquared() <= float.Epsilon ? -Vector3.UnitX : way / way.Length();
    }

    /// <summary>(1, 1) if the points are equal.</summary>
    public static Vector2 GetDirection(in Vector2 start, in Vector2 end)
    {
        var way = end - start;
        return way.LengthSquared() <= float.Epsilon ? Vector2.One : way / way.Length();
    }

    public static Vector3 ToVector3_XOZ(Vector2 point) => new(point.X, 0, point.Y);

    public static Vector2 ToVector2_XOZ(in Vector3 point) => new(point.X, point.Z);

    public static float GetDistance_XOZ(in Vector3 start, in Vector3 end) => MathF.Sqrt(GetDistanceSq_XOZ(start, end));

    public static float GetDistanceSq_XOZ(in Vector3 start, in Vector3 end) => Flatten(end - start).LengthSquared();

    public static float GetDistance(in Vector2 start, in Vector2 end) => Vector2.Distance(start, end);

    public static float GetDistance(in Vector3 start, in Vector3 end) => Vector3.Distance(start, end);

    public static float GetDistanceSq(in Vector2 start, in Vector2 end) => Vector2.DistanceSquared(start, end);

    public static float VectorDot(Vector2 a, Vector2 b) => Vector2.Dot(a, b);

    public static float VectorDot(Vector3 a, Vector3 b) => Vector3.Dot(a, b);

    public static float VectorDot(Vector4 a, Vector4 b) => Vector4.Dot(a, b);

    /// <summary>A random direction from a cube, so that directions to its corners are more likely.</summary>
    public static Vector3 RandomVector3() => new Vector3(RandomSide(), RandomSide(), RandomSide()).Normalized();

    /// <summary>A random direction from a square, so that directions to its corners are more likely.</summary>
    public static Vector2 RandomVector2() => new Vector2(RandomSide(), RandomSide()).Normalized();

    private static float RandomSide() => RandomSource.Range(-1f, 1f);

    private static Vector3 Flatten(Vector3 vector) => new(vector.X, 0, vector.Z);

    private static float WrapPositive(float value, float circle)
    {
        var rest = value % circle;
        return rest < 0 ? rest + circle : rest;
    }
}
