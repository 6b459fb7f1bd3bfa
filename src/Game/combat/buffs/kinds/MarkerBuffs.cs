namespace MORV.EntityExt.Buffers;

/// <summary>Buffs without an effect of their own: other code asks whether an entity has them.</summary>
[BuffKind(BuffTypeEnum.Stealth)]
public sealed class StealthBuff : BuffBase;

[BuffKind(BuffTypeEnum.YaoShengJue)]
public sealed class YaoShengJue : BuffBase;

[BuffKind(BuffTypeEnum.HitCountTrigger)]
public sealed class HitAddBuff : BuffBase;

[BuffKind(BuffTypeEnum.KuangRen)]
public sealed class KuangRenBuff : BuffBase;
