using System.Numerics;

namespace SampleServer;

/// <summary>
/// How a hit throws its target. `Numbers`: kind of height, then in thousandths height, time in the air, time lying.
/// </summary>
/// <param name="degrees">The direction, from the attacker's to the right; null leads away from the attacker.</param>
internal sealed class Flight(int strength, int? degrees, int distance, int[] numbers)
{
    private const float Gravity = 24, Thousandths = 1000;

    public int Strength => strength;

    public int[] Numbers => numbers;

    /// <summary>
    /// Until the target stands again. Where the time in the air is 0, the height decides it: up, and down again.
    /// </summary>
    public float Seconds => numbers is [_, var height, var time, var lying]
        ? (time > 0 ? time / Thousandths : 2 * MathF.Sqrt(2 * height / Thousandths / Gravity)) + lying / Thousandths
        : 0;

    public Vector2 WayOf(Fighter target, Fighter attacker)
    {
        var turn = Matrix3x2.CreateRotation(float.DegreesToRadians(-degrees ?? 0));
        var way = degrees is not null || target.Place == attacker.Place
            ? Vector2.Transform(attacker.Facing, turn) : Vector2.Normalize(target.Place - attacker.Place);
        return way * distance / Thousandths;
    }
}
