using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Client;

/// <summary>
/// Bytes to objects, field by field. A payload that ends early is no error: what is missing reads as 0, false or nothing.
/// </summary>
public sealed partial class CProto
{
    /// <summary>Elements of arrays that are being read; their number is only known at the end.</summary>
    private object?[] _elements = new object?[64];

    private int _elementCount;

    /// <summary>Reads every field of a new object, without a count in front.</summary>
    public IWireObject DecodeProto(ByteStream stream, MessageClass type)
    {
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

    /// <summary>Texts, or records of a class. The last one is read whole, even past the array's size.</summary>
    private object?[] DecodeElements(ByteStream stream, MessageClass? record, int depth)
    {
        int size = SerializeHelper.ReadUInt16(stream);
        var first = _elementCount;
        var end = stream.Position + size;
        while (stream.Position < end && stream.Remaining > 0)
        {
            object? element = record == null
                ? DecodeText(stream, SerializeHelper.ReadUInt16(stream))
                : DecodeRecord(stream, record, depth);
            if (_elementCount == _elements.Length) Array.Resize(ref _elements, 2 * _elementCount);
            _elements[_elementCount++] = element;
        }

        var elements = _elements.AsSpan(first, _elementCount - first);
        object?[] array = record == null ? new string[elements.Length] : record.CreateArray(elements.Length);
        // Every element is known to fit, so the array's own checks can be passed by.
        elements.CopyTo(MemoryMarshal.CreateSpan(ref MemoryMarshal.GetArrayDataReference(array), array.Length));
        DropElements(first);
        return array;
    }

    private void DropElements(int kept)
    {
        _elements.AsSpan(kept, _elementCount - kept).Clear();
        _elementCount = kept;
    }

    private object? DecodeRecord(ByteStream stream, MessageClass record, int depth)
    {
        var size = SerializeHelper.ReadUInt16(stream);
        if (size == 0) return null;
        if (record == p_msg.Class) return DecodePmsg(stream, size);
        var proto = record.Create();
        Decode(stream, proto, record.Steps, depth + 1);
        return proto;
    }

    private static T[] DecodeNumbers<T>(ByteStream stream) where T : unmanaged
    {
        int size = SerializeHelper.ReadUInt16(stream);
        var there = Math.Min(size, stream.Remaining);
        if (there == 0) return [];
        // The last number is read whole, even past the size.
        var numbers = new T[(there + Unsafe.SizeOf<T>() - 1) / Unsafe.SizeOf<T>()];
        ReadNumbers<T>(stream, numbers);
        return numbers;
    }

    /// <summary>Numbers that the payload's end cuts off count as zero.</summary>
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
