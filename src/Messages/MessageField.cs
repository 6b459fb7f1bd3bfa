using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Client;

/// <summary>One field of a message or record class: its name, its form, and the way to it in any object of the class.</summary>
public sealed class MessageField
{
    private readonly nint _offset;
    private readonly Type _type;

    private MessageField(string name, FieldForm form, bool isArray, MessageClass? record, Type type, nint offset)
    {
        Name = name;
        Form = form;
        IsArray = isArray;
        Record = record;
        _type = type;
        _offset = offset;
    }

    public string Name { get; }

    /// <summary>The form of the field, or of its elements if it is an array.</summary>
    public FieldForm Form { get; }

    public bool IsArray { get; }

    /// <summary>The type of the field in its class.</summary>
    public Type Type => _type;

    /// <summary>The class of the record or of the array's records; null for the other forms.</summary>
    public MessageClass? Record { get; }

    /// <summary>
    /// The field itself inside <paramref name="owner"/>, to read or write: <c>field.In&lt;int&gt;(message) = 5</c>.
    /// The owner must be of the field's class. T must be the field's type; for texts, records and
    /// arrays a base type serves too.
    /// </summary>
    public ref T In<T>(object owner)
    {
        Debug.Assert(typeof(T) == _type || (!typeof(T).IsValueType && typeof(T).IsAssignableFrom(_type)));
        return ref Unsafe.As<byte, T>(ref Unsafe.AddByteOffset(ref FirstByte(owner), _offset));
    }

    /// <summary>
    /// How many number fields, from this one on, lie side by side in memory in the order of the wire; they can be moved
    /// at one go.
    /// </summary>
    public int Run { get; private set; } = 1;

    /// <summary>The numbers of this field and its neighbours, all of one width.</summary>
    public Span<T> Neighbours<T>(object owner, int count) where T : unmanaged
    {
        Debug.Assert(count <= Run && Unsafe.SizeOf<T>() == Width);
        return MemoryMarshal.CreateSpan(ref Unsafe.As<byte, T>(ref Unsafe.AddByteOffset(ref FirstByte(owner), _offset)), count);
    }

    /// <summary>A copy of the field's value, for logs and other places where speed does not matter.</summary>
    public object? ValueIn(object owner) => IsArray ? In<object?>(owner) : Form switch
    {
        FieldForm.Bool => In<bool>(owner),
        FieldForm.UInt8 => In<byte>(owner),
        FieldForm.Int16 => In<short>(owner),
        FieldForm.Int32 => In<int>(owner),
        FieldForm.Int64 => In<long>(owner),
        FieldForm.Float32 => In<float>(owner),
        _ => In<object?>(owner),
    };

    /// <summary>Describes a field by pointing at it in a sample object: objects of one class all have the same layout.</summary>
    internal static MessageField At<T>(object sample, ref T field, string name, FieldForm form, MessageClass? record = null)
    {
        var offset = Unsafe.ByteOffset(ref FirstByte(sample), ref Unsafe.As<T, byte>(ref field));
        return new MessageField(name, form, typeof(T).IsArray, record, typeof(T), offset);
    }

    /// <summary>Finds the runs in a class's fields.</summary>
    internal static MessageField[] WithRuns(MessageField[] fields)
    {
        for (var i = fields.Length - 2; i >= 0; i--)
        {
            var (field, next) = (fields[i], fields[i + 1]);
            if (field.Width > 0 && field.Width == next.Width && next._offset == field._offset + field.Width) field.Run = next.Run + 1;
        }

        return fields;
    }

    /// <summary>The bytes of a number that can be part of a run, 0 for everything else.</summary>
    private int Width => (IsArray, Form) switch
    {
        (false, FieldForm.Int32 or FieldForm.Float32) => sizeof(int),
        (false, FieldForm.Int64) => sizeof(long),
        _ => 0,
    };

    private static ref byte FirstByte(object owner) => ref Unsafe.As<AnyObject>(owner).First;

    private sealed class AnyObject
    {
        public byte First;
    }
}
