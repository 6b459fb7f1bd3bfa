namespace Client;

/// <summary>What a field, or each element of an array field, holds.</summary>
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
