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
        var distance = outward.Length();
        // On the axis every side is as near as another.
        outward = distance > 0 ? outward / distance : Vector3.UnitX;
        return Math.Max(radius - distance, 0);
    }

    /// <summary>Whether a point that moves along a direction meets it, after how long a way, and with which of its sides.</summary>
    public bool Sweep(Vector3 point, Vector3 direction, out float free, out Vector3 outward)
    {
        (free, outward) = (float.PositiveInfinity, Vector3.Zero);
        var level = new Vector3(1, 0, 1);
        if (Meet(point * level, direction * level, out var way) && Math.Abs(point.Y + direction.Y * way) <= halfLength)
            (free, outward) = (way, (point + direction * way) * level / radius);
        foreach (var end in new ReadOnlySpan<float>([halfLength, -halfLength]))
        {
            var from = point - new Vector3(0, end, 0);
            if (Meet(from, direction, out way) && way < free) (free, outward) = (way, (from + direction * way) / radius);
        }
        return free < float.PositiveInfinity;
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
