using System.Diagnostics;

namespace Client;

/// <summary>A field of a message or record class: its name, its form and the access to it in any object of the class.</summary>
public sealed class MessageField
{
    private readonly nint _offset;
    private readonly Type _type;

    private MessageField(string name, FieldForm form, MessageClass? record, Type type, nint offset)
    {
        Name = name;
        Form = form;
        IsArray = type.IsArray;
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

    /// <summary>The codec's step for this field alone.</summary>
    public MessageStep Step => new(Kind, 1, Record, _offset);

    private StepKind Kind => (Form, IsArray) switch
    {
        (FieldForm.Bool, false) => StepKind.Bool,
        (FieldForm.UInt8, false) => StepKind.UInt8,
        (FieldForm.Int16, false) => StepKind.Int16,
        (FieldForm.Int32 or FieldForm.Float32, false) => StepKind.Number32,
        (FieldForm.Int64, false) => StepKind.Number64,
        (FieldForm.String, false) => StepKind.String,
        (FieldForm.Record, false) => StepKind.Record,
        (FieldForm.UInt8, true) => StepKind.UInt8Array,
        (FieldForm.Int32, true) => StepKind.Int32Array,
        (FieldForm.Int64, true) => StepKind.Int64Array,
        (FieldForm.Float32, true) => StepKind.Float32Array,
        (FieldForm.String, true) => StepKind.StringArray,
        (FieldForm.Record, true) => StepKind.RecordArray,
        _ => throw new NotSupportedException($"{Name}: an array of {Form} has no form on the wire."),
    };

    /// <summary>
    /// A reference to the field in <paramref name="owner"/>, for reading and writing: <c>field.In&lt;int&gt;(message) = 5</c>.
    /// The owner must be of the field's class. T must be the field's type; for texts, records and arrays a base type is possible,
    /// too.
    /// </summary>
    public ref T In<T>(object owner)
    {
        Debug.Assert(typeof(T) == _type || (!typeof(T).IsValueType && typeof(T).IsAssignableFrom(_type)));
        return ref ObjectMemory.At<T>(owner, _offset);
    }

    /// <summary>A copy of the field's value, for logs and other code where speed doesn't matter.</summary>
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

    /// <summary>Describes a field, given by a reference to it in a sample object.</summary>
    internal static MessageField At<T>(object sample, ref T field, string name, FieldForm form, MessageClass? record = null) =>
        new(name, form, record, typeof(T), ObjectMemory.OffsetOf(sample, ref field));
}
