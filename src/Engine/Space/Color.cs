/*
 * Holds a colour as four floats and converts it from hex text and to or from bytes and vectors.
 * Text becomes one number with red as its highest byte, which is split for `FromBytes`; `ToBytes`
 * packs the other way round. Parts are limited to 0 to 1 only in `ToBytes`, so products and mixes
 * may lie outside.
 */
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>Red, green, blue and alpha from 0 to 1, in sRGB (not linear light).</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA", with or without "#".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = White;
        if (text.Length > 0 && text[0] == '#') text = text[1..];
        if (text.Length is not (6 or 8)
            || !uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value)) return false;
        // Adds full alpha as the lowest byte, so that both lengths are split alike: FF8000 becomes
        // FF8000FF.
        if (text.Length == 6) value = value << 8 | 0xFF;
        color = FromBytes((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
        return true;
    }

    public static Color Parse(ReadOnlySpan<char> text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" is no colour.");

    public static Color FromBytes(byte r, byte g, byte b, byte a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    /// <summary>
    /// The share isn't limited: above 1, the result goes past `to`.
    /// </summary>
    public static Color Lerp(Color from, Color to, float share) => (Color)Vector4.Lerp(from, to, share);

    /// <summary>Four bytes with red as the lowest, as in vertices and textures.</summary>
    public uint ToBytes() => Byte(R) | Byte(G) << 8 | Byte(B) << 16 | Byte(A) << 24;

    public static implicit operator Vector4(Color c) => new(c.R, c.G, c.B, c.A);

    public static explicit operator Color(Vector4 v) => new(v.X, v.Y, v.Z, v.W);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// The cast cuts off decimals, so adding a half rounds: 0.5 gives 128. Clamping first keeps
    /// each part within its eight bits.
    /// </summary>
    private static uint Byte(float part) => (uint)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}
