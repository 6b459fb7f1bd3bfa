namespace MORV.EntityExt.Buffers;

/// <summary>After its master's death the bearer does more damage and has shorter cooldowns, but loses HP at intervals.</summary>
[BuffKind(BuffTypeEnum.Pet_A_BeiFen)]
public sealed class BeiFenBuff : MasterEventBuff
{
    private const int AllSkills = 0;

    private float Tick;

    protected override int LeastArgs => 7;

    protected override void Begin()
    {
        Tick = GetArgs(4);
        ChangeAttr(FightAttrId.DmgAddx, GetArgs(0));
        ChangeAttr(FightAttrId.DmgAdd, GetArgs(1));
        ChangeAttr(FightAttrId.SkillCDAddx, AllSkills, -GetArgs(2));
        ChangeAttr(FightAttrId.SkillCDAdd, AllSkills, -GetArgs(3));
    }

    protected override void OnUpdate(float deltaTime)
    {
        if (!IsInForce || Tick <= 0 || (Tick -= deltaTime) > 0) return;
        Tick = GetArgs(4);
        // The argument is a whole multiple of the maximum HP, not ten-thousandths.
        Hurt(GetArgs(6) + FightMath.Cut((float)Entity.MaxHp * GetArgs(5)), FIGHT_HUD_TYPE.NORMAL);
    }
}
