using System.Numerics;

namespace Engine;

/// <summary>
/// The sum of two upright capsules: a point is inside it exactly when the capsules overlap. In a crowd nearly all obstacles are
/// capsules, and this is much faster than the general test.
/// </summary>
internal readonly struct CapsuleSum(float radius, float halfLength)
{
    /// <summary>How deep a point is inside (0 if outside), and the shortest way out.</summary>
    public float Depth(Vector3 point, out Vector3 outward)
    {
        outward = point - new Vector3(0, Math.Clamp(point.Y, -halfLength, halfLength), 0);
        return Inside(radius * radius, ref outward);
    }

    /// <summary>The distance that a point must move horizontally to get out (0 if outside), and the shortest such way.</summary>
    public float LevelDepth(Vector3 point, out Vector3 outward)
    {
        var beyond = Math.Max(Math.Abs(point.Y) - halfLength, 0);
        outward = point with { Y = 0 };
        return Inside(radius * radius - beyond * beyond, ref outward);
    }

    /// <summary>Whether a moving point meets the shape, at which distance, and on which side.</summary>
    public bool Sweep(Vector3 point, Vector3 direction, out float free, out Vector3 outward)
    {
        (free, outward) = (float.PositiveInfinity, Vector3.Zero);
        // An infinite cylinder around the axis, which contains the whole shape.
        var level = new Vector3(1, 0, 1);
        var (side, sideways) = (point * level, direction * level);
        if (side.LengthSquared() > radius * radius)
        {
            if (!Meet(side, sideways, out free)) return false;
            if (Math.Abs(point.Y + direction.Y * free) <= halfLength)
            {
                outward = (side + sideways * free) / radius;
                return true;
            }
            free = float.PositiveInfinity;
        }
        foreach (var end in new ReadOnlySpan<float>([halfLength, -halfLength]))
        {
            var from = point - new Vector3(0, end, 0);
            if (Meet(from, direction, out var way) && way < free) (free, outward) = (way, (from + direction * way) / radius);
        }
        return free < float.PositiveInfinity;
    }

    /// <summary>The remaining distance to the outside (0 if outside); `outward` becomes a direction.</summary>
    private static float Inside(float squareReach, ref Vector3 outward)
    {
        var square = outward.LengthSquared();
        if (square >= squareReach) return 0;
        var distance = MathF.Sqrt(square);
        // On the axis, all directions are equally short.
        outward = distance > 0 ? outward / distance : Vector3.UnitX;
        return MathF.Sqrt(squareReach) - distance;
    }

    /// <summary>Tests a sphere around the origin; for horizontal vectors, an infinite cylinder.</summary>
    private bool Meet(Vector3 point, Vector3 direction, out float way)
    {
        way = 0;
        var (speed, towards) = (direction.LengthSquared(), Vector3.Dot(point, direction));
        var root = towards * towards - speed * (point.LengthSquared() - radius * radius);
        if (speed < 1e-12f || root < 0) return false;
        way = (-towards - MathF.Sqrt(root)) / speed;
        return way >= 0;
    }
}
