namespace GameBase.UtilsExt;

/// <summary>Tests in the x-y plane, rounding, and small helpers for scripts.</summary>
[ForScripts]
public static partial class Util
{
    public const float EPISON = 1e-5f;

    private static readonly bool resets = GameReset.Join(static () => EnableProto = false);

    /// <summary>Whether messages are written to the log as text.</summary>
    public static bool EnableProto { get; set; }

    /// <summary>The constant part of <see cref="GetDeviceOnlyKey"/>.</summary>
    [NotForScripts]
    public static string DeviceKeyPrefix { get; set; } = "visitor";

    public static bool FloatIsZero(float f) => f is >= -EPISON and <= EPISON;

    /// <summary>
    /// The side of the line from a to b on which a point lies: positive is left, negative right. 0 is on the line between a and
    /// b, or so near that the triangle's doubled area is below 1; -1 also stands for points on the line beyond a and b.
    /// </summary>
    public static int ChkWhichSide(Vector3 a, Vector3 b, Vector3 p)
    {
        var cross = (b.X - a.X) * (p.Y - a.Y) - (b.Y - a.Y) * (p.X - a.X);
        if (!FloatIsZero(cross)) return (int)cross;
        var isBetween = p.X >= MathF.Min(a.X, b.X) && p.X <= MathF.Max(a.X, b.X)
            && p.Y >= MathF.Min(a.Y, b.Y) && p.Y <= MathF.Max(a.Y, b.Y);
        return isBetween ? 0 : -1;
    }

    /// <summary>Whether a point lies in a triangle or on its edge; the order of the corners doesn't matter.</summary>
    public static bool InTriangle(Vector3 a, Vector3 b, Vector3 c, Vector3 p)
    {
        var (first, second, third) = (ChkWhichSide(a, b, p), ChkWhichSide(b, c, p), ChkWhichSide(c, a, p));
        if (first == 0 || second == 0 || third == 0) return true;
        return (first > 0) == (second > 0) && (second > 0) == (third > 0);
    }

    public static int UpNum(float f) => (int)MathF.Ceiling(f);

    /// <summary>Rounds towards zero.</summary>
    public static int DownNum(float f) => (int)f;

    /// <summary>A random point of an array that holds x, y and z of several points.</summary>
    public static Vector3 Float3ToVector3(float[] array)
    {
        if (IsTooShort(array.Length)) return Vector3.Zero;
        var at = RandomSource.Range(0, array.Length / 3) * 3;
        return new Vector3(array[at], array[at + 1], array[at + 2]);
    }

    public static Vector3 Int3ToVector3(int[] array) =>
        IsTooShort(array.Length) ? Vector3.Zero : new Vector3(array[0], array[1], array[2]);

    /// <summary>The name of this device for logins without an account service: the prefix and a number from 1 to 999.</summary>
    public static string GetDeviceOnlyKey() => DeviceKeyPrefix + RandomSource.Range(1, 1000);

    private static bool IsTooShort(int length)
    {
        if (length >= 3) return false;
        EngineLog.Error("array length is less than 3");
        return true;
    }
}
