using System.Numerics;

namespace Engine;

public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>The distance to a plane through a point; null if the ray is parallel to it or leads away from it.</summary>
    public float? Hit(Vector3 point, Vector3 normal)
    {
        var slope = Vector3.Dot(Direction, normal);
        if (MathF.Abs(slope) < 1e-6f) return null;
        var distance = Vector3.Dot(point - Origin, normal) / slope;
        return distance >= 0 ? distance : null;
    }
}
