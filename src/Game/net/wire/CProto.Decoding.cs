using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Client;

/// <summary>
/// Decodes bytes to objects, field by field. A payload that ends early is no error: missing values read as 0, false or null.
/// </summary>
public sealed partial class CProto
{
    /// <summary>
    /// The highest possible number of array elements in the rest of a valid message, since each takes at least its count. It
    /// keeps damaged sizes from allocating large arrays.
    /// </summary>
    private int _possibleElements;

    /// <summary>Reads every field of a new object, without a count in front.</summary>
    public IWireObject DecodeProto(ByteStream stream, MessageClass type)
    {
        _possibleElements = stream.Remaining / CountSize;
        var proto = type.Create();
        Decode(stream, proto, type.Steps, 0);
        return proto;
    }

    private void Decode(ByteStream stream, object proto, ReadOnlySpan<MessageStep> steps, int depth)
    {
        CheckStack(depth);
        foreach (ref readonly var step in steps)
        {
            switch (step.Kind)
            {
                case StepKind.Bool:
                    step.In<bool>(proto) = SerializeHelper.ReadInt8(stream) != 0;
                    break;
                case StepKind.UInt8:
                    step.In<byte>(proto) = SerializeHelper.ReadInt8(stream);
                    break;
                case StepKind.Int16:
                    step.In<short>(proto) = SerializeHelper.ReadInt16(stream);
                    break;
                case StepKind.Number32:
                    ReadNumbers(stream, step.AllIn<int>(proto));
                    break;
                case StepKind.Number64:
                    ReadNumbers(stream, step.AllIn<long>(proto));
                    break;
                case StepKind.String:
                    step.In<string>(proto) = DecodeText(stream, SerializeHelper.ReadUInt16(stream));
                    break;
                case StepKind.Record:
                    step.In<object?>(proto) = DecodeRecord(stream, step.Record!, depth);
                    break;
                case StepKind.UInt8Array:
                    step.In<byte[]>(proto) = DecodeNumbers<byte>(stream);
                    break;
                case StepKind.Int32Array:
                    step.In<int[]>(proto) = DecodeNumbers<int>(stream);
                    break;
                case StepKind.Int64Array:
                    step.In<long[]>(proto) = DecodeNumbers<long>(stream);
                    break;
                case StepKind.Float32Array:
                    step.In<float[]>(proto) = DecodeNumbers<float>(stream);
                    break;
                default:
                    step.In<object?[]>(proto) = DecodeElements(stream, step.Record, depth);
                    break;
            }
        }
    }

    /// <summary>Reads texts, or records of a class. The last element is read whole, even beyond the array's size.</summary>
    private object?[] DecodeElements(ByteStream stream, MessageClass? record, int depth)
    {
        int size = SerializeHelper.ReadUInt16(stream);
        var end = stream.Position + Math.Min(size, stream.Remaining);
        var elements = NewElements(record, CountElements(stream, end));
        var count = 0;
        while (stream.Position < end)
        {
            object? element = record == null
                ? DecodeText(stream, SerializeHelper.ReadUInt16(stream))
                : DecodeRecord(stream, record, depth);
            if (count == elements.Length) elements = Resized(elements, record, 2 * count + 1);
            // Stored without the array's type check, since the element is of the right class.
            Unsafe.Add(ref MemoryMarshal.GetArrayDataReference(elements), count++) = element;
        }

        return count == elements.Length ? elements : Resized(elements, record, count);
    }

    /// <summary>Counts elements by their sizes. In a damaged message, reading them can give another number.</summary>
    private int CountElements(ByteStream stream, int end)
    {
        var count = 0;
        var place = stream.Position;
        while (place <= end - CountSize && count < _possibleElements)
        {
            place += CountSize + BinaryPrimitives.ReadUInt16BigEndian(stream.Bytes.AsSpan(place));
            count++;
        }

        _possibleElements -= count;
        return count;
    }

    private static object?[] NewElements(MessageClass? record, int count) =>
        record == null ? new string[count] : record.CreateArray(count);

    private static object?[] Resized(object?[] elements, MessageClass? record, int count)
    {
        var resized = NewElements(record, count);
        Array.Copy(elements, resized, Math.Min(elements.Length, count));
        return resized;
    }

    private object? DecodeRecord(ByteStream stream, MessageClass record, int depth)
    {
        var size = SerializeHelper.ReadUInt16(stream);
        if (size == 0) return null;
        if (record == p_msg.Class) return DecodePmsg(stream, size);
        var proto = record.Create();
        var steps = record.Steps;
        // Most records consist of a few numbers.
        if (steps.Length == 1 && steps[0].Kind == StepKind.Number32) ReadNumbers(stream, steps[0].AllIn<int>(proto));
        else Decode(stream, proto, steps, depth + 1);
        return proto;
    }

    private static T[] DecodeNumbers<T>(ByteStream stream) where T : unmanaged
    {
        int size = SerializeHelper.ReadUInt16(stream);
        var there = Math.Min(size, stream.Remaining);
        if (there == 0) return [];
        // The last number is read whole, even beyond the size.
        var numbers = new T[(there + Unsafe.SizeOf<T>() - 1) / Unsafe.SizeOf<T>()];
        ReadNumbers<T>(stream, numbers);
        return numbers;
    }

    /// <summary>Numbers beyond the payload's end read as 0.</summary>
    private static void ReadNumbers<T>(ByteStream stream, Span<T> numbers) where T : unmanaged
    {
        var size = numbers.Length * Unsafe.SizeOf<T>();
        if (stream.Remaining >= size)
        {
            SwapBytes(MemoryMarshal.Cast<byte, T>(stream.Pass(size)), numbers);
            return;
        }

        numbers.Clear();
        stream.Pass(stream.Remaining).CopyTo(MemoryMarshal.AsBytes(numbers));
        SwapBytes(numbers, numbers);
    }

    private static string DecodeText(ByteStream stream, int size)
    {
        if (size == 0) return "";
        var there = Math.Min(size, stream.Remaining);
        var text = Encoding.UTF8.GetString(stream.Pass(there));
        return text.PadRight(text.Length + size - there, '\0');
    }
}
