namespace SampleServer;

/// <summary>
/// How a hit throws its target. `Numbers`: kind of height, then in thousandths height, time in the air, time lying.
/// </summary>
internal sealed class Flight(int strength, int distance, int[] numbers)
{
    private const float Gravity = 24, Thousandths = 1000;

    public int Strength => strength;

    public float Distance => distance / Thousandths;

    public int[] Numbers => numbers;

    /// <summary>
    /// Until the target stands again. Where the time in the air is 0, the height decides it: up, and down again.
    /// </summary>
    public float Seconds => numbers is [_, var height, var time, var lying]
        ? (time > 0 ? time / Thousandths : 2 * MathF.Sqrt(2 * height / Thousandths / Gravity)) + lying / Thousandths
        : 0;
}
