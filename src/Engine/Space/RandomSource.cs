using System.Numerics;

namespace Engine;

/// <summary>The uniform random source for draws that need no agreed sequence. Main thread only.</summary>
public static class RandomSource
{
    private static Random random = new();
    private static Random other = new();

    /// <summary>Makes the following draws repeatable.</summary>
    public static void Seed(int seed) => (random, other) = (new Random(seed), new Random(seed));

    /// <summary>Makes the following draws those of the caller.</summary>
    public static void Use(Random source) => random = source;

    /// <summary>
    /// Changes between the game's draws and those of what merely looks alive: how much of it is there, and since when, must not decide
    /// what the game draws next.
    /// </summary>
    internal static void Swap() => (random, other) = (other, random);

    /// <summary>An integer from the lowest up to, but not including, the end; the lowest when the range is empty.</summary>
    public static int Range(int lowest, int end) => end <= lowest ? lowest : random.Next(lowest, end);

    /// <summary>A number of the closed range.</summary>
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
