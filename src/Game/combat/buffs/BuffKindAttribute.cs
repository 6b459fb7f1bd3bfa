namespace MORV.EntityExt.Buffers;

/// <summary>The kinds of buff that a class implements: <c>[BuffKind(1, 2)]</c> on a class below <see cref="BuffBase"/> is all it needs.</summary>
public sealed class BuffKindAttribute(params int[] kinds) : KindAttribute(kinds);
