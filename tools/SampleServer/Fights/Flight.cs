namespace SampleServer;

/// <summary>How somebody is thrown: so far, and then the kind of height, the height, the time and how long he lies, in thousandths.</summary>
internal sealed class Flight(int strength, int distance, int[] numbers)
{
    private const float Gravity = 24, Thousandths = 1000;

    public int Strength => strength;

    public float Distance => distance / Thousandths;

    public int[] Numbers => numbers;

    /// <summary>Until he stands again. Without a time of its own the height decides it: up, and down again.</summary>
    public float Seconds => numbers is [_, var height, var time, var lying]
        ? (time > 0 ? time / Thousandths : 2 * MathF.Sqrt(2 * height / Thousandths / Gravity)) + lying / Thousandths
        : 0;
}
