namespace GameBase.UtilsExt;

/// <summary>
/// Random numbers that client and server can agree on: the same seed gives the same sequence everywhere. Seed it by writing
/// <see cref="mRand"/>.
/// </summary>
public sealed class MORVRandom
{
    internal const uint FirstState = 123;

    public uint mRand = FirstState;

    public uint Rand() => mRand = Step(mRand);

    /// <summary>0 to below the maximum; a maximum of 0 draws nothing.</summary>
    public int Rand(int max) => max == 0 ? 0 : Scale(Rand(), max);

    /// <summary>From the minimum to below the maximum; equal bounds draw nothing.</summary>
    public int Rand(int min, int max) => min == max ? max : unchecked(min + Scale(Rand(), max - min));

    internal static uint Step(uint state) => unchecked(state * 1103515245 + 12345);

    // Divides towards zero, which a shift would not do for a negative span.
    internal static int Scale(uint state, int span) => unchecked((int)(state * (long)span / (1L << 32)));
}
