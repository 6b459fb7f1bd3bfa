namespace GameBase.UtilsExt;

/// <summary>
/// A single random sequence for the process, the same in every run. Methods with "Alone" in their names use another generator
/// with different numbers in each run.
/// </summary>
public static class RandGen
{
    public static uint mRand = MORVRandom.FirstState;

    private static readonly Random mRandom = new();
    private static readonly bool resets = GameReset.Join(static () => mRand = MORVRandom.FirstState);

    public static uint Rand() => mRand = MORVRandom.Step(mRand);

    public static int Rand(int max) => Rand(0, max);

    /// <summary>From the minimum to below the maximum. Also draws a number if they are equal.</summary>
    public static int Rand(int min, int max) => unchecked(min + MORVRandom.Scale(Rand(), max - min));

    public static int RandAlone() => mRandom.Next();

    public static int RandAlone(int max) => RandAlone(0, max);

    public static int RandAlone(int min, int max) => mRandom.Next(min, max);
}
