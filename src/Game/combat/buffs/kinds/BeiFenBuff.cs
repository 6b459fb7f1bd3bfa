namespace MORV.EntityExt.Buffers;

/// <summary>Without its master it fights harder and faster, and bleeds.</summary>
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
        // The share is a whole multiple here.
        Hurt(GetArgs(6) + FightMath.Cut((float)Entity.MaxHp * GetArgs(5)), FIGHT_HUD_TYPE.NORMAL);
    }
}
