namespace MORV.EntityExt.Buffers;

/// <summary>Without its master nothing harmful can be laid on it.</summary>
[BuffKind(BuffTypeEnum.Pet_A_JianDing)]
public sealed class JianDingBuff : MasterEventBuff
{
    protected override void Begin() => Ctrl.IncBanUnBenefitRef(1);

    protected override void End() => Ctrl.IncBanUnBenefitRef(-1);
}
