using System.Numerics;
using System.Runtime.CompilerServices;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine;

internal enum SolidKind : byte
{
    Box,
    Capsule,
    Triangle,
}

/// <summary>
/// A convex shape around its own origin. A single type for all shapes lets the collision code be compiled once and run without
/// allocations.
/// </summary>
internal readonly struct Solid : ISupportMappable
{
    /// <summary>Enough steps for a precision of a thousandth of the axis.</summary>
    private const int Halvings = 11;

    private readonly SolidKind kind;
    private readonly float radius;
    private readonly Vector3 a, b, c;

    private Solid(SolidKind kind, float radius, Vector3 a, Vector3 b, Vector3 c) =>
        (this.kind, this.radius, this.a, this.b, this.c) = (kind, radius, a, b, c);

    public static Solid Box(Vector3 halfSize) => new(SolidKind.Box, 0, halfSize, default, default);

    /// <summary>An upright capsule; a sphere if `halfLength` is 0.</summary>
    public static Solid Capsule(float radius, float halfLength) =>
        new(SolidKind.Capsule, radius, new Vector3(0, halfLength, 0), default, default);

    public static Solid Triangle(Vector3 a, Vector3 b, Vector3 c) => new(SolidKind.Triangle, 0, a, b, c);

    public bool IsCapsule => kind == SolidKind.Capsule;

    public bool IsBox => kind == SolidKind.Box;

    /// <summary>Whether both shapes are capsules, which are always upright.</summary>
    public static bool AreCapsules(in Solid one, in Solid other, out CapsuleSum sum)
    {
        sum = new CapsuleSum(one.radius + other.radius, one.a.Y + other.a.Y);
        return one.kind == SolidKind.Capsule && other.kind == SolidKind.Capsule;
    }

    /// <summary>Whether an upright capsule overlaps a box, which may be rotated. Most projectiles are boxes.</summary>
    public static bool ReachesInto(in Solid capsule, Vector3 position, in Solid box, Vector3 boxPosition, Quaternion boxRotation)
    {
        var toBox = Quaternion.Conjugate(boxRotation);
        var middle = Vector3.Transform(position - boxPosition, toBox);
        var halfAxis = Vector3.Transform(capsule.a, toBox);
        // The distance along the axis has a single minimum, which is found by bisection.
        var (low, high) = (-1f, 1f);
        for (var i = 0; i < Halvings; i++)
        {
            var at = (low + high) / 2;
            var point = middle + halfAxis * at;
            var away = point - Vector3.Clamp(point, -box.a, box.a);
            if (away.LengthSquared() <= capsule.radius * capsule.radius) return true;
            if (Vector3.Dot(away, halfAxis) > 0) high = at;
            else low = at;
        }
        return false;
    }

    public void SupportMap(in JVector direction, out JVector result)
    {
        var d = direction.ToVector3();
        Vector3 point;
        switch (kind)
        {
            case SolidKind.Box:
                point = Vector3.CopySign(a, d);
                break;
            case SolidKind.Capsule:
                var length = d.Length();
                point = (d.Y >= 0 ? a : -a) + (length > 0 ? d * (radius / length) : Vector3.Zero);
                break;
            default:
                var (da, db, dc) = (Vector3.Dot(d, a), Vector3.Dot(d, b), Vector3.Dot(d, c));
                point = da >= db && da >= dc ? a : db >= dc ? b : c;
                break;
        }
        result = point.ToJVector();
    }

    public void GetCenter(out JVector point) =>
        point = (kind == SolidKind.Triangle ? (a + b + c) / 3 : Vector3.Zero).ToJVector();

    public Bounds BoundsAt(Vector3 position, Quaternion rotation)
    {
        if (kind == SolidKind.Triangle) return Bounds.Around([a + position, b + position, c + position]);
        var half = kind == SolidKind.Box ? a : a + new Vector3(radius);
        var toWorld = Matrix4x4.CreateFromQuaternion(rotation);
        toWorld.Translation = position;
        return new Bounds(-half, half).Transform(toWorld);
    }
}

internal static class JitterVectors
{
    public static Vector3 ToVector3(this in JVector v) => Unsafe.BitCast<JVector, Vector3>(v);

    public static JVector ToJVector(this Vector3 v) => Unsafe.BitCast<Vector3, JVector>(v);

    public static JQuaternion ToJQuaternion(this Quaternion q) => new(q.X, q.Y, q.Z, q.W);
}
