namespace MORV.EntityExt.Buffers;

/// <summary>
/// The kinds of buff that a class implements: the mark on a class derived from <see cref="BuffBase"/> is all that it needs.
/// </summary>
public sealed class BuffKindAttribute(params BuffTypeEnum[] kinds)
    : KindAttribute(Array.ConvertAll(kinds, static kind => (int)kind));
