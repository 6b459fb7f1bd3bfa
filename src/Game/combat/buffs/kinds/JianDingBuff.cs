namespace MORV.EntityExt.Buffers;

/// <summary>After its master's death the bearer can't get harmful buffs.</summary>
[BuffKind(BuffTypeEnum.Pet_A_JianDing)]
public sealed class JianDingBuff : MasterEventBuff
{
    protected override void Begin() => Ctrl.IncBanUnBenefitRef(1);

    protected override void End() => Ctrl.IncBanUnBenefitRef(-1);
}
