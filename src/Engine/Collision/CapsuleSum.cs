using System.Numerics;

namespace Engine;

/// <summary>
/// Two upright capsules as one of both sizes together, which a point meets where they would meet each other. In a crowd nearly
/// everything in the way is a capsule, and this takes a fraction of the time that any two shapes take.
/// </summary>
internal readonly struct CapsuleSum(float radius, float halfLength)
{
    /// <summary>How deep a point lies in it, 0 outside, and the shortest way out.</summary>
    public float Depth(Vector3 point, out Vector3 outward)
    {
        outward = point - new Vector3(0, Math.Clamp(point.Y, -halfLength, halfLength), 0);
        return Inside(radius * radius, ref outward);
    }

    /// <summary>How far a point has to go to leave it without rising or sinking, 0 outside, and the shortest such way.</summary>
    public float LevelDepth(Vector3 point, out Vector3 outward)
    {
        var beyond = Math.Max(Math.Abs(point.Y) - halfLength, 0);
        outward = point with { Y = 0 };
        return Inside(radius * radius - beyond * beyond, ref outward);
    }

    /// <summary>Whether a point that moves along a direction meets it, after how long a way, and with which of its sides.</summary>
    public bool Sweep(Vector3 point, Vector3 direction, out float free, out Vector3 outward)
    {
        (free, outward) = (float.PositiveInfinity, Vector3.Zero);
        // The endless pillar about the axis holds all of it.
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

    /// <summary>How much farther a way out reaches than it has gone, 0 when it has left; it becomes a direction.</summary>
    private static float Inside(float squareReach, ref Vector3 outward)
    {
        var square = outward.LengthSquared();
        if (square >= squareReach) return 0;
        var distance = MathF.Sqrt(square);
        // On the axis every side is as near as another.
        outward = distance > 0 ? outward / distance : Vector3.UnitX;
        return MathF.Sqrt(squareReach) - distance;
    }

    /// <summary>A ball about the origin; without heights, an endless pillar.</summary>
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
