using System.Buffers.Binary;

namespace GameBase.MathExt;

/// <summary>Bits, angles, directions and matrices. Angles are radians unless a name says degrees; XOZ is the ground.</summary>
public static partial class MathLib
{
    public const float PI2 = MathF.Tau;
    public const float PI_Div2 = MathF.PI / 2;
    public const float PI_Div4 = MathF.PI / 4;
    public const float PI_Div8 = MathF.PI / 8;
    public static readonly float Sqrt2 = MathF.Sqrt(2);
    public static readonly float Sqrt2Half = MathF.Sqrt(0.5f);

    public static float IntToFloat(int ival) => ival;

    /// <summary>The smallest power of two that isn't below x; 0 for x up to 0, `int.MinValue` above 2^30.</summary>
    public static int CeilPowerOfTwo(int x) => x <= 0 ? 0 : (int)BitOperations.RoundUpToPowerOf2((uint)x);

    /// <summary>The largest power of two below x: 8 gives 4.</summary>
    public static int FloorPowerOfTwo(int x) => CeilPowerOfTwo(x) >> 1;

    public static bool IsPowerOfTwo(int x) => BitOperations.IsPow2(x);

    public static int BitCount(int x) => BitOperations.PopCount((uint)x);

    /// <summary>Moves bit i to bit 31 - i.</summary>
    public static int BitReverse(int x)
    {
        var bits = (uint)x;
        bits = bits >> 1 & 0x55555555 | (bits & 0x55555555) << 1;
        bits = bits >> 2 & 0x33333333 | (bits & 0x33333333) << 2;
        bits = bits >> 4 & 0x0F0F0F0F | (bits & 0x0F0F0F0F) << 4;
        return (int)BinaryPrimitives.ReverseEndianness(bits);
    }

    /// <summary>`int.MinValue` has no positive counterpart and stays unchanged.</summary>
    public static int Abs(int x) => x < 0 ? -x : x;

    /// <summary>The smallest power of two that isn't below v, at least 1.</summary>
    public static uint Right_PowerOf2(uint v) => v <= 1 ? 1 : BitOperations.RoundUpToPowerOf2(v);

    /// <summary>The ratio of two numbers, 0 to 1.</summary>
    public static float CalculateRatio(int currentNum, int fullNum) =>
        fullNum == 0 ? 0 : Math.Clamp((float)currentNum / fullNum, 0, 1);
}
