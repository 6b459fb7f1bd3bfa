namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>The last rotation of <see cref="rollingY"/>.</summary>
    public static Quaternion rotateQuaternion = Quaternion.Identity;

    /// <summary>Blends two angles in degrees the shorter way; the result may be outside 0 to 360.</summary>
    public static float clerp(float start, float end, float value)
    {
        var way = end - start;
        if (way < -180) way += 360;
        else if (way > 180) way -= 360;
        return start + way * value;
    }

    /// <summary>
    /// The offset from an end point for a spiral that leads to it: at 0 the whole distance back along a direction, at 1 zero. It
    /// turns by 270 degrees around the vertical axis, towards +x for roll direction 1, otherwise the other way.
    /// </summary>
    public static Vector3 rollingY(Vector3 dir, float value, int rollDir)
    {
        var (sin, cos) = MathF.SinCos(value * 0.75f * MathF.PI);
        rotateQuaternion = new Quaternion(0, rollDir == 1 ? sin : -sin, 0, cos);
        return Vector3.Transform(-dir * (1 - value), rotateQuaternion);
    }

    /// <summary>Little-endian; bytes past the end count as 0.</summary>
    public static ushort BytesToUInt16(byte[]? data, int start) => (ushort)ReadBytes(data, start, 2);

    /// <summary>Little-endian; bytes past the end count as 0.</summary>
    public static uint BytesToUInt32(byte[]? data, int start) => ReadBytes(data, start, 4);

    /// <summary>The smallest power of two that isn't below the value; all bits set for values above 2^30.</summary>
    public static uint NextPowerOf2(uint value) => value switch
    {
        < 2 => 1,
        > 1 << 30 => uint.MaxValue,
        _ => BitOperations.RoundUpToPowerOf2(value),
    };

    /// <summary>The text with colour mark-up. Leading zeros of the colour are omitted.</summary>
    public static string DecodeUInt32ToString(string text, int color) => $"[{color:x}]{text}[-]";

    /// <summary>
    /// Maps a distance to the range from 0 to `standard`: beyond `standard`, each further `standard` counts down from it again.
    /// </summary>
    public static float UnilateralCloseTo(float standard, float v)
    {
        if (standard <= 0) return 1;
        var distance = MathF.Abs(v);
        if (distance <= standard) return distance;
        var rest = distance % standard;
        return rest == 0 ? 0 : standard - rest;
    }

    private static uint ReadBytes(byte[]? data, int start, int count)
    {
        if (data is null) return 0;
        var value = 0u;
        for (var i = 0; i < count && start < data.Length - i; i++) value |= (uint)data[start + i] << (8 * i);
        return value;
    }
}
