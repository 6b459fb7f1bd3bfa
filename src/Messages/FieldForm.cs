namespace Client;

/// <summary>The type of a field, or of an array field's elements.</summary>
public enum FieldForm : byte
{
    Bool,
    UInt8,
    Int16,
    Int32,
    Int64,
    Float32,
    String,
    Record,
}
