namespace Client;

/// <summary>How the codec moves a step between object and wire. Numbers of one width are moved alike.</summary>
public enum StepKind : byte
{
    Bool,
    UInt8,
    Int16,
    Number32,
    Number64,
    String,
    Record,
    UInt8Array,
    Int32Array,
    Int64Array,
    Float32Array,
    StringArray,
    RecordArray,
}
