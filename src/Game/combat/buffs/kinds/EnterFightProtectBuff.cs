namespace MORV.EntityExt.Buffers.Specials;

/// <summary>Whoever enters a fight can neither be hurt nor hurt anybody at first.</summary>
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
