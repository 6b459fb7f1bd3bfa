namespace MORV.EntityExt.Buffers.Talisman;

/// <summary>Hits on the bearer take no armor.</summary>
[BuffKind(BuffTypeEnum.Talisman_KunLunJing)]
public sealed class KunLunJingBuff : BuffBase
{
    protected override void OnActive() => Raise(static fighter => ref fighter.mFreeUnhit);
}
