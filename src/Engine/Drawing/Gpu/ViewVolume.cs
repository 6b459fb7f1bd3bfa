/*
 * Takes six planes from a camera's matrix and tests boxes against them. The normals point inwards,
 * so a point is inside a plane if its dot product plus W isn't negative.
 */
using System.Numerics;

namespace Engine;

/// <summary>The volume that a camera sees, as six planes.</summary>
internal readonly struct ViewVolume
{
    private readonly Vector4 left, right, bottom, top, near, far;

    public ViewVolume(in Matrix4x4 m)
    {
        var (x, y, z, w) = (new Vector4(m.M11, m.M21, m.M31, m.M41), new Vector4(m.M12, m.M22, m.M32, m.M42),
            new Vector4(m.M13, m.M23, m.M33, m.M43), new Vector4(m.M14, m.M24, m.M34, m.M44));
        (left, right, bottom, top, near, far) = (w + x, w - x, w + y, w - y, w + z, w - z);
    }

    /// <summary>Whether any part of the box may be visible.</summary>
    public bool Holds(in Bounds bounds)
    {
        if (bounds.IsEmpty) return false;
        var (centre, half) = (bounds.Centre, bounds.Size * 0.5f);
        return !(IsOutside(in left, centre, half) || IsOutside(in right, centre, half) || IsOutside(in bottom, centre, half)
            || IsOutside(in top, centre, half) || IsOutside(in near, centre, half) || IsOutside(in far, centre, half));
    }

    /// <summary>
    /// Compares the centre's distance with the box's reach along the normal. For normal (1, 0, 0),
    /// W = 5 and centre x = -8, the distance is -3: outside with half width 2, but not with 4.
    /// Normals needn't have length 1, as both sides scale alike.
    /// </summary>
    private static bool IsOutside(in Vector4 plane, Vector3 centre, Vector3 half)
    {
        var normal = new Vector3(plane.X, plane.Y, plane.Z);
        return Vector3.Dot(normal, centre) + plane.W < -Vector3.Dot(Vector3.Abs(normal), half);
    }
}
