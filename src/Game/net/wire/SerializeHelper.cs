/*
 * Writers reserve a number's bytes with `Take` and fill them in place. Readers decode directly
 * while enough bytes remain, and otherwise fall back to `ReadShortened`, which goes through
 * `ReadInt8` byte by byte. Reads move the stream's position, so callers must read fields in the
 * order they were written. A truncated number raises no error here, so a caller that must notice
 * one has to check `Remaining` itself.
 */
using System.Buffers.Binary;

namespace Client;

/// <summary>
/// Numbers in a byte stream, most significant byte first. Reading beyond the end gives 0, and missing bytes of a number count as
/// 0.
/// </summary>
public static class SerializeHelper
{
    public static void WriteInt8(ByteStream stream, byte value) => stream.Take(1)[0] = value;

    public static void WriteInt16(ByteStream stream, short value) =>
        BinaryPrimitives.WriteInt16BigEndian(stream.Take(sizeof(short)), value);

    public static void WriteInt32(ByteStream stream, int value) =>
        BinaryPrimitives.WriteInt32BigEndian(stream.Take(sizeof(int)), value);

    public static void WriteInt64(ByteStream stream, long value) =>
        BinaryPrimitives.WriteInt64BigEndian(stream.Take(sizeof(long)), value);

    public static void WriteFloat(ByteStream stream, float value) =>
        BinaryPrimitives.WriteSingleBigEndian(stream.Take(sizeof(float)), value);

    public static byte ReadInt8(ByteStream stream) => stream.Remaining > 0 ? stream.Bytes[stream.Position++] : (byte)0;

    /// <summary>
    /// The cast keeps the bits, so FF FF gives -1.
    /// </summary>
    public static short ReadInt16(ByteStream stream) => (short)ReadUInt16(stream);

    public static ushort ReadUInt16(ByteStream stream) => stream.Remaining >= sizeof(ushort)
        ? BinaryPrimitives.ReadUInt16BigEndian(stream.Pass(sizeof(ushort)))
        : (ushort)ReadShortened(stream, sizeof(ushort));

    public static int ReadInt32(ByteStream stream) => stream.Remaining >= sizeof(int)
        ? BinaryPrimitives.ReadInt32BigEndian(stream.Pass(sizeof(int)))
        : (int)ReadShortened(stream, sizeof(int));

    public static long ReadInt64(ByteStream stream) => stream.Remaining >= sizeof(long)
        ? BinaryPrimitives.ReadInt64BigEndian(stream.Pass(sizeof(long)))
        : ReadShortened(stream, sizeof(long));

    /// <summary>
    /// Reads the bits as an integer first, so a shortened float is also filled up with zero bytes.
    /// </summary>
    public static float ReadFloat(ByteStream stream) => BitConverter.Int32BitsToSingle(ReadInt32(stream));

    /// <summary>The number at an offset of an array; 0 unless both bytes are within the array.</summary>
    public static short ReadInt16(byte[] bytes, int offset) => offset >= 0 && offset <= bytes.Length - sizeof(short)
        ? BinaryPrimitives.ReadInt16BigEndian(bytes.AsSpan(offset))
        : (short)0;

    /// <summary>
    /// Missing bytes count as the low ones: if only 12 is left of a four-byte number, the result is
    /// hexadecimal 12000000, and the stream is then at its end.
    /// </summary>
    private static long ReadShortened(ByteStream stream, int size)
    {
        long value = 0;
        for (var i = 0; i < size; i++) value = value << 8 | ReadInt8(stream);
        return value;
    }
}
