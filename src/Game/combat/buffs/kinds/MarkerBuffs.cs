namespace MORV.EntityExt.Buffers;

/// <summary>These do nothing themselves: other code asks whether an entity has one.</summary>
[BuffKind(BuffTypeEnum.Stealth)]
public sealed class StealthBuff : BuffBase;

[BuffKind(BuffTypeEnum.YaoShengJue)]
public sealed class YaoShengJue : BuffBase;

[BuffKind(BuffTypeEnum.HitCountTrigger)]
public sealed class HitAddBuff : BuffBase;

[BuffKind(BuffTypeEnum.KuangRen)]
public sealed class KuangRenBuff : BuffBase;
