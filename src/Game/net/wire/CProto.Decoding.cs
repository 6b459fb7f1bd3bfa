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
    public IWireObject DecodeProto(ByteStream stream, MessageClass type) => DecodeProto(stream, type, 0);

    private IWireObject DecodeProto(ByteStream stream, MessageClass type, int depth)
    {
        CheckStack(depth);
        var proto = type.Create();
        var fields = type.Fields;
        for (var i = 0; i < fields.Length; i += fields[i].Run) Decode(stream, proto, fields[i], fields[i].Run, depth);
        return proto;
    }

    /// <summary>Reads one field of an object, or a run of number fields.</summary>
    private void Decode(ByteStream stream, IWireObject owner, MessageField field, int run, int depth)
    {
        if (field.IsArray)
        {
            DecodeArray(stream, owner, field, depth);
            return;
        }

        switch (field.Form)
        {
            case FieldForm.Bool:
                field.In<bool>(owner) = SerializeHelper.ReadInt8(stream) != 0;
                break;
            case FieldForm.UInt8:
                field.In<byte>(owner) = SerializeHelper.ReadInt8(stream);
                break;
            case FieldForm.Int16:
                field.In<short>(owner) = SerializeHelper.ReadInt16(stream);
                break;
            case FieldForm.Int32:
            case FieldForm.Float32:
                SerializeHelper.ReadInt32(stream, field.Neighbours<int>(owner, run));
                break;
            case FieldForm.Int64:
                SerializeHelper.ReadInt64(stream, field.Neighbours<long>(owner, run));
                break;
            case FieldForm.String:
                field.In<string>(owner) = DecodeText(stream, SerializeHelper.ReadUInt16(stream));
                break;
            default:
                field.In<object?>(owner) = DecodeRecord(stream, field.Record!, depth);
                break;
        }
    }

    private void DecodeArray(ByteStream stream, IWireObject owner, MessageField field, int depth)
    {
        int size = SerializeHelper.ReadUInt16(stream);
        switch (field.Form)
        {
            case FieldForm.UInt8:
                field.In<byte[]>(owner) = DecodeNumbers<byte>(stream, size);
                break;
            case FieldForm.Int32:
                field.In<int[]>(owner) = DecodeNumbers<int>(stream, size);
                break;
            case FieldForm.Int64:
                field.In<long[]>(owner) = DecodeNumbers<long>(stream, size);
                break;
            case FieldForm.Float32:
                field.In<float[]>(owner) = DecodeNumbers<float>(stream, size);
                break;
            default:
                field.In<object?[]>(owner) = DecodeElements(stream, size, field.Record, depth);
                break;
        }
    }

    /// <summary>Texts, or records of a class. The last one is read whole, even past the size.</summary>
    private object?[] DecodeElements(ByteStream stream, int size, MessageClass? record, int depth)
    {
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

    private IWireObject? DecodeRecord(ByteStream stream, MessageClass record, int depth)
    {
        var size = SerializeHelper.ReadUInt16(stream);
        if (size == 0) return null;
        return record == p_msg.Class ? DecodePmsg(stream, size) : DecodeProto(stream, record, depth + 1);
    }

    private static T[] DecodeNumbers<T>(ByteStream stream, int size) where T : unmanaged
    {
        var width = Unsafe.SizeOf<T>();
        var bytes = Math.Min(size, stream.Remaining);
        if (bytes == 0) return [];
        // The last number is read whole, even past the size; what lies past the payload's end counts as zero.
        var numbers = new T[(bytes + width - 1) / width];
        var plain = MemoryMarshal.AsBytes(numbers.AsSpan());
        var there = stream.Pass(Math.Min(plain.Length, stream.Remaining));
        there.CopyTo(plain);
        SwapBytes<T>(plain, plain);
        return numbers;
    }

    private static string DecodeText(ByteStream stream, int size)
    {
        if (size == 0) return "";
        var there = Math.Min(size, stream.Remaining);
        var text = Encoding.UTF8.GetString(stream.Pass(there));
        return there == size ? text : text + new string('\0', size - there);
    }
}
