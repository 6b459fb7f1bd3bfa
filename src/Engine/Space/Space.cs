using System.Numerics;

namespace Engine;

/// <summary>Conventions of the left-handed world: x right, y up, z forward; a positive yaw rotates +z towards +x.</summary>
public static class Space
{
    public const float DegreesToRadians = MathF.PI / 180;
    public const float RadiansToDegrees = 180 / MathF.PI;

    /// <summary>The squared distance below which two points count as equal.</summary>
    public const float SameSquaredDistance = 1e-10f;

    private const float ShortestLength = 1e-5f;

    public static bool Same(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < SameSquaredDistance;

    public static bool Same(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < SameSquaredDistance;

    /// <summary>The vector with length 1; zero if it is too short to have a direction.</summary>
    public static Vector3 Normalized(this Vector3 vector)
    {
        var length = vector.Length();
        return length > ShortestLength ? vector / length : Vector3.Zero;
    }

    public static Vector2 Normalized(this Vector2 vector)
    {
        var length = vector.Length();
        return length > ShortestLength ? vector / length : Vector2.Zero;
    }

    /// <summary>A rotation from degrees around x, y and z, applied in the order z, x, y.</summary>
    public static Quaternion FromAngles(Vector3 degrees) => Quaternion.CreateFromYawPitchRoll(
        degrees.Y * DegreesToRadians, degrees.X * DegreesToRadians, degrees.Z * DegreesToRadians);

    public static Quaternion FromAngles(float x, float y, float z) => FromAngles(new Vector3(x, y, z));

    /// <summary>Degrees from 0 to below 360 around each axis.</summary>
    public static Vector3 ToAngles(Quaternion rotation)
    {
        var m = Matrix4x4.CreateFromQuaternion(rotation);
        var pitch = MathF.Asin(Math.Clamp(-m.M32, -1, 1));
        // For a rotation straight up or down, yaw and roll use the same axis, so everything counts as yaw.
        var (yaw, roll) = MathF.Abs(m.M32) > 0.99999f
            ? (MathF.Atan2(-m.M13, m.M11), 0f)
            : (MathF.Atan2(m.M31, m.M33), MathF.Atan2(m.M12, m.M22));
        return new Vector3(Degrees(pitch), Degrees(yaw), Degrees(roll));
    }

    /// <summary>The rotation with its forward axis in a direction; for a zero vector, `keep`.</summary>
    public static Quaternion LookRotation(Vector3 forward, Vector3 up, Quaternion keep)
    {
        var z = forward.Normalized();
        if (z == Vector3.Zero) return keep;
        var x = Vector3.Cross(up, z).Normalized();
        if (x == Vector3.Zero) x = Vector3.Cross(Vector3.UnitZ, z).Normalized();
        if (x == Vector3.Zero) x = Vector3.UnitX;
        var y = Vector3.Cross(z, x);
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1)));
    }

    public static Quaternion LookRotation(Vector3 forward) => LookRotation(forward, Vector3.UnitY, Quaternion.Identity);

    /// <summary>The angle between two directions in degrees, 0 to 180; 0 if one has no length.</summary>
    public static float Angle(Vector3 a, Vector3 b)
    {
        var lengths = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1, 1)) * RadiansToDegrees;
    }

    private static float Degrees(float radians)
    {
        var degrees = radians * RadiansToDegrees % 360;
        // A tiny negative angle would be rounded up to 360.
        return degrees < 0 ? (degrees + 360) % 360 : degrees;
    }
}
