namespace MORV.EntityExt.Buffers.Specials;

/// <summary>At the start of a fight its bearer neither takes nor does damage.</summary>
[BuffKind(BuffTypeEnum.EnterFightProtect)]
public sealed class EnterFightProtectBuff : BuffBase
{
    private const int AllSkills = 0;

    protected override void OnActive()
    {
        Raise(static fighter => ref fighter.mGod);
        Ctrl.IncBanSkill(AllSkills, 1);
    }

    protected override void OnDeActive() => Ctrl.IncBanSkill(AllSkills, -1);
}
