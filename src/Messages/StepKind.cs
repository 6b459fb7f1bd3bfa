namespace Client;

/// <summary>How the codec converts a step. Numbers of the same width are converted alike.</summary>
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
