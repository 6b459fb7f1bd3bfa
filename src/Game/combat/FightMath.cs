namespace MORV.EntityExt;

/// <summary>Arithmetic of a fight: single precision, cut towards zero, as the server calculates.</summary>
public static class FightMath
{
    private const int Certain = 10000;

    /// <summary>
    /// A value raised by ten-thousandths: 3000 raised by 3000 gives 3899, since single precision falls just short of 3900.
    /// </summary>
    public static int Scaled(int value, int ratio) => Cut(value * (ratio / Constants.UnitOfPercent + 1));

    /// <summary>
    /// A share of a value, in ten-thousandths, as hits and the attributes of new fighters have it: 1300 of 3600 gives 467,
    /// since single precision falls just short of 468.
    /// </summary>
    public static int Share(int value, int ratio) => Cut(value * (ratio / Constants.UnitOfPercent));

    /// <summary>
    /// A share of a value, in ten-thousandths, as buffs have it: 1300 of 3600 gives 468. The sum with `added` is cut, not the
    /// share alone.
    /// </summary>
    public static int ExactShare(int value, int ratio, int added = 0) =>
        (int)(added + (double)value * ratio / Constants.UnitOfPercent);

    /// <summary>An exact share, rounded up.</summary>
    public static int ExactShareUp(int value, int ratio) => (int)Math.Ceiling((double)value * ratio / Constants.UnitOfPercent);

    /// <summary>Draws by a chance in ten-thousandths.</summary>
    public static bool Happens(int chance) => RandomSource.Range(0, Certain) < chance;

    /// <summary>A value outside the range of int becomes the nearest int.</summary>
    public static int Cut(float value) => (int)value;
}
