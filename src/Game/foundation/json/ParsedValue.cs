namespace GameBase.UtilsExt;

/// <summary>
/// The position of a value: 8 bytes, since a large text has a hundred thousand of them. A string or number has its start and
/// length in the text; a list or object has the number of its items and that of the value after its last descendant.
/// </summary>
internal readonly struct ParsedValue(ParsedKind kind, int start, int extent)
{
    public const int LargestExtent = (1 << SizeBits) - 1;

    private const int SizeBits = 28;

    private readonly uint kindAndExtent = (uint)kind << SizeBits | (uint)extent;

    public ParsedKind Kind => (ParsedKind)(kindAndExtent >> SizeBits);

    public int Start { get; } = start;

    public int Count => Start;

    public int Length => (int)(kindAndExtent & LargestExtent);

    public int End => Length;
}
