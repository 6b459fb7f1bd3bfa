using System.Numerics;

namespace Engine;

/// <summary>Random numbers without a reproducible sequence. Only for the main thread.</summary>
public static class RandomSource
{
    private static Random random = new();
    private static Random other = new();

    /// <summary>Makes the following random numbers repeatable.</summary>
    public static void Seed(int seed) => (random, other) = (new Random(seed), new Random(seed));

    /// <summary>Replaces the source of random numbers.</summary>
    public static void Use(Random source) => random = source;

    /// <summary>
    /// Switches between the random numbers of the game and those of decoration, so that the amount of decoration doesn't change
    /// the game's random numbers.
    /// </summary>
    internal static void Swap() => (random, other) = (other, random);

    /// <summary>An integer from `lowest` to below `end`; `lowest` for an empty range.</summary>
    public static int Range(int lowest, int end) => end <= lowest ? lowest : random.Next(lowest, end);

    /// <summary>A number between two bounds, including both.</summary>
    public static float Range(float from, float to) => from + (to - from) * Unit;

    /// <summary>0 to 1, both included.</summary>
    public static float Unit => random.Next(0, (1 << 24) + 1) / (float)(1 << 24);

    public static Vector2 InsideUnitCircle
    {
        get
        {
            var (sin, cos) = MathF.SinCos(Unit * MathF.Tau);
            return new Vector2(cos, sin) * MathF.Sqrt(Unit);
        }
    }

    public static Vector3 OnUnitSphere
    {
        get
        {
            var y = Range(-1f, 1f);
            var (sin, cos) = MathF.SinCos(Unit * MathF.Tau);
            var radius = MathF.Sqrt(1 - y * y);
            return new Vector3(cos * radius, y, sin * radius);
        }
    }

    public static Vector3 InsideUnitSphere => OnUnitSphere * MathF.Cbrt(Unit);
}
