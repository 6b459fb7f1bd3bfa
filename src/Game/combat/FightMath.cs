namespace MORV.EntityExt;

/// <summary>The sums of a fight: single precision, cut towards zero. The server works them out the same way.</summary>
public static class FightMath
{
    private const int Certain = 10000;

    /// <summary>A value raised by ten-thousandths: 3000 with 3000 gives 3899.</summary>
    public static int Scaled(int value, int ratio) => Cut(value * (ratio / Constants.UnitOfPercent + 1));

    /// <summary>So many ten-thousandths of a value.</summary>
    public static int Share(int value, int ratio) => Cut(value * (ratio / Constants.UnitOfPercent));

    /// <summary>The same, where a part counts as a whole.</summary>
    public static int ShareUp(int value, int ratio) => Cut(MathF.Ceiling(value * (ratio / Constants.UnitOfPercent)));

    /// <summary>Draws whether something of so many ten-thousandths happens.</summary>
    public static bool Happens(int chance) => RandomSource.Range(0, Certain) < chance;

    /// <summary>Sums beyond the numbers stop at the last one.</summary>
    public static int Cut(float value) => (int)value;
}
