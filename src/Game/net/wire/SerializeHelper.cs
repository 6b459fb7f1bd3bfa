using System.Buffers.Binary;

namespace Client;

/// <summary>
/// Numbers on a byte stream, most significant byte first. Reading past the end gives 0, and a number that the end cuts
/// short is filled up with zero bytes.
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

    internal static void WriteInt32(ByteStream stream, ReadOnlySpan<int> values)
    {
        var bytes = stream.Take(values.Length * sizeof(int));
        for (var i = 0; i < values.Length; i++) BinaryPrimitives.WriteInt32BigEndian(bytes[(i * sizeof(int))..], values[i]);
    }

    internal static void WriteInt64(ByteStream stream, ReadOnlySpan<long> values)
    {
        var bytes = stream.Take(values.Length * sizeof(long));
        for (var i = 0; i < values.Length; i++) BinaryPrimitives.WriteInt64BigEndian(bytes[(i * sizeof(long))..], values[i]);
    }

    public static byte ReadInt8(ByteStream stream) => stream.Remaining > 0 ? stream.Bytes[stream.Position++] : (byte)0;

    public static short ReadInt16(ByteStream stream) => (short)ReadUInt16(stream);

    public static ushort ReadUInt16(ByteStream stream) => stream.Remaining >= sizeof(ushort)
        ? BinaryPrimitives.ReadUInt16BigEndian(stream.Pass(sizeof(ushort)))
        : (ushort)ReadCutShort(stream, sizeof(ushort));

    public static int ReadInt32(ByteStream stream) => stream.Remaining >= sizeof(int)
        ? BinaryPrimitives.ReadInt32BigEndian(stream.Pass(sizeof(int)))
        : (int)ReadCutShort(stream, sizeof(int));

    public static long ReadInt64(ByteStream stream) => stream.Remaining >= sizeof(long)
        ? BinaryPrimitives.ReadInt64BigEndian(stream.Pass(sizeof(long)))
        : ReadCutShort(stream, sizeof(long));

    internal static void ReadInt32(ByteStream stream, Span<int> values)
    {
        if (stream.Remaining < values.Length * sizeof(int))
        {
            foreach (ref var value in values) value = ReadInt32(stream);
            return;
        }

        var bytes = stream.Pass(values.Length * sizeof(int));
        for (var i = 0; i < values.Length; i++) values[i] = BinaryPrimitives.ReadInt32BigEndian(bytes[(i * sizeof(int))..]);
    }

    internal static void ReadInt64(ByteStream stream, Span<long> values)
    {
        if (stream.Remaining < values.Length * sizeof(long))
        {
            foreach (ref var value in values) value = ReadInt64(stream);
            return;
        }

        var bytes = stream.Pass(values.Length * sizeof(long));
        for (var i = 0; i < values.Length; i++) values[i] = BinaryPrimitives.ReadInt64BigEndian(bytes[(i * sizeof(long))..]);
    }

    public static float ReadFloat(ByteStream stream) => BitConverter.Int32BitsToSingle(ReadInt32(stream));

    /// <summary>The number at an offset of an array; 0 unless both its bytes lie inside.</summary>
    public static short ReadInt16(byte[] bytes, int offset) =>
        offset >= 0 && offset <= bytes.Length - sizeof(short) ? BinaryPrimitives.ReadInt16BigEndian(bytes.AsSpan(offset)) : (short)0;

    private static long ReadCutShort(ByteStream stream, int size)
    {
        long value = 0;
        for (var i = 0; i < size; i++) value = value << 8 | ReadInt8(stream);
        return value;
    }
}
