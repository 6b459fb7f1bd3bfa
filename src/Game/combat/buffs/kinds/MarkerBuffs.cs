namespace MORV.EntityExt.Buffers;

/// <summary>These do nothing themselves: what counts is that somebody has one.</summary>
[BuffKind(14)]
public sealed class StealthBuff : BuffBase;

[BuffKind(16)]
public sealed class YaoShengJue : BuffBase;

[BuffKind(56)]
public sealed class HitAddBuff : BuffBase;

[BuffKind(59)]
public sealed class KuangRenBuff : BuffBase;
