using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Client;

/// <summary>
/// Objects to bytes, field by field. Texts, arrays and records stand behind the count of their bytes; what is too long
/// for that count fails the whole encoding.
/// </summary>
public sealed partial class CProto
{
    private const int CountSize = sizeof(ushort);

    /// <summary>Writes every field of an object, without a count in front.</summary>
    public static bool EncodeProto(ByteStream stream, IWireObject proto) => EncodeProto(stream, proto, 0);

    private static bool EncodeProto(ByteStream stream, IWireObject proto, int depth)
    {
        CheckStack(depth);
        var fields = proto.Class.Fields;
        for (var i = 0; i < fields.Length; i += fields[i].Run)
        {
            if (!Encode(stream, proto, fields[i], depth)) return false;
        }

        return true;
    }

    /// <summary>Writes the low 16 bits of a number.</summary>
    public static void EncodeInt16(ByteStream stream, int value) => SerializeHelper.WriteInt16(stream, (short)value);

    /// <summary>Writes one field of an object, or the run of number fields that it begins.</summary>
    private static bool Encode(ByteStream stream, IWireObject owner, MessageField field, int depth)
    {
        if (field.IsArray) return EncodeArray(stream, owner, field, depth);
        switch (field.Form)
        {
            case FieldForm.Bool:
                SerializeHelper.WriteInt8(stream, field.In<bool>(owner) ? (byte)1 : (byte)0);
                return true;
            case FieldForm.UInt8:
                SerializeHelper.WriteInt8(stream, field.In<byte>(owner));
                return true;
            case FieldForm.Int16:
                SerializeHelper.WriteInt16(stream, field.In<short>(owner));
                return true;
            case FieldForm.Int32:
            case FieldForm.Float32:
                SerializeHelper.WriteInt32(stream, field.Neighbours<int>(owner, field.Run));
                return true;
            case FieldForm.Int64:
                SerializeHelper.WriteInt64(stream, field.Neighbours<long>(owner, field.Run));
                return true;
            case FieldForm.String:
                return EncodeText(stream, field.In<string?>(owner));
            default:
                return EncodeRecord(stream, field.In<IWireObject?>(owner), depth);
        }
    }

    private static bool EncodeArray(ByteStream stream, IWireObject owner, MessageField field, int depth)
    {
        switch (field.Form)
        {
            case FieldForm.UInt8:
                return EncodeNumbers(stream, field.In<byte[]?>(owner));
            case FieldForm.Int32:
                return EncodeNumbers(stream, field.In<int[]?>(owner));
            case FieldForm.Int64:
                return EncodeNumbers(stream, field.In<long[]?>(owner));
            case FieldForm.Float32:
                return EncodeNumbers(stream, field.In<float[]?>(owner));
        }

        var count = stream.Position;
        stream.Take(CountSize);
        foreach (var element in field.In<object?[]?>(owner) ?? [])
        {
            var done = field.Form == FieldForm.String
                ? EncodeText(stream, (string?)element)
                : EncodeRecord(stream, (IWireObject?)element, depth);
            if (!done) return false;
        }

        return SetCount(stream, count);
    }

    private static bool EncodeRecord(ByteStream stream, IWireObject? record, int depth)
    {
        var count = stream.Position;
        stream.Take(CountSize);
        return (record == null || EncodeProto(stream, record, depth + 1)) && SetCount(stream, count);
    }

    private static bool EncodeText(ByteStream stream, string? text)
    {
        var count = stream.Position;
        stream.Take(CountSize);
        if (!string.IsNullOrEmpty(text))
        {
            var most = Encoding.UTF8.GetMaxByteCount(text.Length);
            var written = Encoding.UTF8.GetBytes(text, stream.Take(most));
            stream.GiveBack(most - written);
        }

        return SetCount(stream, count);
    }

    private static bool EncodeNumbers<T>(ByteStream stream, T[]? numbers) where T : unmanaged
    {
        var count = stream.Position;
        stream.Take(CountSize);
        var plain = MemoryMarshal.AsBytes(numbers.AsSpan());
        SwapBytes<T>(plain, stream.Take(plain.Length));
        return SetCount(stream, count);
    }

    /// <summary>Writes the number of bytes that have followed a count into it.</summary>
    private static bool SetCount(ByteStream stream, int count)
    {
        var bytes = stream.Position - count - CountSize;
        if (bytes > ushort.MaxValue) return false;
        BinaryPrimitives.WriteUInt16BigEndian(stream.Bytes.AsSpan(count), (ushort)bytes);
        return true;
    }

    /// <summary>
    /// Records can hold records without end: an error is better than a stack that overflows. Asking costs as much as a
    /// small record, so only every so many levels ask.
    /// </summary>
    private static void CheckStack(int depth)
    {
        const int levelsBetween = 16;
        if (depth % levelsBetween == levelsBetween - 1) RuntimeHelpers.EnsureSufficientExecutionStack();
    }

    /// <summary>Between the machine's byte order and the wire's.</summary>
    private static void SwapBytes<T>(ReadOnlySpan<byte> from, Span<byte> to) where T : unmanaged
    {
        switch (Unsafe.SizeOf<T>())
        {
            case sizeof(int):
                BinaryPrimitives.ReverseEndianness(MemoryMarshal.Cast<byte, int>(from), MemoryMarshal.Cast<byte, int>(to));
                break;
            case sizeof(long):
                BinaryPrimitives.ReverseEndianness(MemoryMarshal.Cast<byte, long>(from), MemoryMarshal.Cast<byte, long>(to));
                break;
            default:
                from.CopyTo(to);
                break;
        }
    }
}
