using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Client;

/// <summary>
/// Encodes objects to bytes, field by field. Texts, arrays and records follow the count of their bytes; if one is too long for
/// that count, the whole encoding fails.
/// </summary>
public sealed partial class CProto
{
    private const int CountSize = sizeof(ushort);

    /// <summary>Writes every field of an object, without a count in front.</summary>
    public static bool EncodeProto(ByteStream stream, IWireObject proto) => EncodeProto(stream, proto, proto.Class, 0);

    /// <summary>Writes the low 16 bits of a number.</summary>
    public static void EncodeInt16(ByteStream stream, int value) => SerializeHelper.WriteInt16(stream, (short)value);

    private static bool EncodeProto(ByteStream stream, object proto, MessageClass type, int depth)
    {
        CheckStack(depth);
        foreach (ref readonly var step in type.Steps.AsSpan())
        {
            var done = true;
            switch (step.Kind)
            {
                case StepKind.Bool:
                    SerializeHelper.WriteInt8(stream, step.In<bool>(proto) ? (byte)1 : (byte)0);
                    break;
                case StepKind.UInt8:
                    SerializeHelper.WriteInt8(stream, step.In<byte>(proto));
                    break;
                case StepKind.Int16:
                    SerializeHelper.WriteInt16(stream, step.In<short>(proto));
                    break;
                case StepKind.Number32:
                    SwapBytes(step.AllIn<int>(proto), stream.Take(step.Count * sizeof(int)));
                    break;
                case StepKind.Number64:
                    SwapBytes(step.AllIn<long>(proto), stream.Take(step.Count * sizeof(long)));
                    break;
                case StepKind.String:
                    done = EncodeText(stream, step.In<string?>(proto));
                    break;
                case StepKind.Record:
                    done = EncodeRecord(stream, step.In<object?>(proto), step.Record!, depth);
                    break;
                case StepKind.UInt8Array:
                    done = EncodeNumbers(stream, step.In<byte[]?>(proto));
                    break;
                case StepKind.Int32Array:
                    done = EncodeNumbers(stream, step.In<int[]?>(proto));
                    break;
                case StepKind.Int64Array:
                    done = EncodeNumbers(stream, step.In<long[]?>(proto));
                    break;
                case StepKind.Float32Array:
                    done = EncodeNumbers(stream, step.In<float[]?>(proto));
                    break;
                default:
                    done = EncodeElements(stream, step.In<object?[]?>(proto), step.Record, depth);
                    break;
            }

            if (!done) return false;
        }

        return true;
    }

    private static bool EncodeRecord(ByteStream stream, object? record, MessageClass type, int depth)
    {
        var steps = type.Steps;
        if (record != null && steps.Length == 1 && steps[0].Kind == StepKind.Number32)
        {
            // Most records consist of a few numbers.
            var size = steps[0].Count * sizeof(int);
            var bytes = stream.Take(CountSize + size);
            BinaryPrimitives.WriteUInt16BigEndian(bytes, (ushort)size);
            SwapBytes(steps[0].AllIn<int>(record), bytes[CountSize..]);
            return true;
        }

        var count = stream.Position;
        stream.Take(CountSize);
        return (record == null || EncodeProto(stream, record, type, depth + 1)) && SetCount(stream, count);
    }

    /// <summary>Writes texts, or records of a class.</summary>
    private static bool EncodeElements(ByteStream stream, object?[]? elements, MessageClass? record, int depth)
    {
        var count = stream.Position;
        stream.Take(CountSize);
        foreach (var element in elements ?? [])
        {
            var done = record == null
                ? EncodeText(stream, Unsafe.As<string?>(element))
                : EncodeRecord(stream, element, record, depth);
            if (!done) return false;
        }

        return SetCount(stream, count);
    }

    private static bool EncodeText(ByteStream stream, string? text)
    {
        var count = stream.Position;
        stream.Take(CountSize);
        if (!string.IsNullOrEmpty(text))
        {
            var room = stream.Take(Encoding.UTF8.GetMaxByteCount(text.Length));
            stream.Position -= room.Length - Encoding.UTF8.GetBytes(text, room);
        }

        return SetCount(stream, count);
    }

    private static bool EncodeNumbers<T>(ByteStream stream, T[]? numbers) where T : unmanaged
    {
        var count = stream.Position;
        stream.Take(CountSize);
        SwapBytes<T>(numbers, stream.Take(numbers.AsSpan().Length * Unsafe.SizeOf<T>()));
        return SetCount(stream, count);
    }

    /// <summary>Writes the number of bytes since `count` was reserved into that place.</summary>
    private static bool SetCount(ByteStream stream, int count)
    {
        var bytes = stream.Position - count - CountSize;
        if (bytes > ushort.MaxValue) return false;
        BinaryPrimitives.WriteUInt16BigEndian(stream.Bytes.AsSpan(count), (ushort)bytes);
        return true;
    }

    /// <summary>Converts between the machine's byte order and that of the wire.</summary>
    private static void SwapBytes<T>(ReadOnlySpan<T> numbers, Span<byte> bytes) where T : unmanaged =>
        SwapBytes(numbers, MemoryMarshal.Cast<byte, T>(bytes));

    private static void SwapBytes<T>(ReadOnlySpan<T> from, Span<T> to) where T : unmanaged
    {
        // Most spans are short, for which the library's method costs more than it gains.
        for (var i = 0; i < to.Length; i++) to[i] = SwapBytes(from[i]);
    }

    private static T SwapBytes<T>(T number) where T : unmanaged => Unsafe.SizeOf<T>() switch
    {
        sizeof(int) => Unsafe.BitCast<int, T>(BinaryPrimitives.ReverseEndianness(Unsafe.BitCast<T, int>(number))),
        sizeof(long) => Unsafe.BitCast<long, T>(BinaryPrimitives.ReverseEndianness(Unsafe.BitCast<T, long>(number))),
        _ => number,
    };

    /// <summary>
    /// Throws instead of overflowing the stack, since records can be nested without limit. The check costs as much as a small
    /// record, so only every sixteenth level makes it.
    /// </summary>
    private static void CheckStack(int depth)
    {
        const int levelsBetween = 16;
        if (depth % levelsBetween == levelsBetween - 1) RuntimeHelpers.EnsureSufficientExecutionStack();
    }
}
