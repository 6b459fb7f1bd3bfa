namespace GameBase.UtilsExt;

/// <summary>
/// Random numbers on which client and server agree: the same seed gives the same sequence everywhere. Set the seed through <see
/// cref="mRand"/>.
/// </summary>
public sealed class MORVRandom
{
    internal const uint FirstState = 123;

    public uint mRand = FirstState;

    public uint Rand() => mRand = Step(mRand);

    /// <summary>From 0 to below the maximum; with maximum 0, no number is drawn.</summary>
    public int Rand(int max) => max == 0 ? 0 : Scale(Rand(), max);

    /// <summary>From the minimum to below the maximum; with equal bounds, no number is drawn.</summary>
    public int Rand(int min, int max) => min == max ? max : unchecked(min + Scale(Rand(), max - min));

    internal static uint Step(uint state) => unchecked(state * 1103515245 + 12345);

    // Divides, since a shift would round negative spans differently.
    internal static int Scale(uint state, int span) => unchecked((int)(state * (long)span / (1L << 32)));
}
