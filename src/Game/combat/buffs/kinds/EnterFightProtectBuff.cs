namespace MORV.EntityExt.Buffers.Specials;

/// <summary>At the start of a fight its bearer neither takes nor does damage.</summary>
[BuffKind(BuffTypeEnum.EnterFightProtect)]
public sealed class EnterFightProtectBuff : BuffBase
{
    protected override void OnActive()
    {
        Raise(static fighter => ref fighter.mGod);
        Ctrl.IncBanSkill(BuffCtrl.AllSkills, 1);
    }

    protected override void OnDeActive() => Ctrl.IncBanSkill(BuffCtrl.AllSkills, -1);
}
