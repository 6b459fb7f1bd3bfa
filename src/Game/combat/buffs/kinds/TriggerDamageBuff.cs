namespace MORV.EntityExt.Buffers;

/// <summary>
/// Hits its bearer when it begins and when it ends, if its caster has `SkillSceneBuffInOutDmgValue` or
/// `SkillSceneBuffInOutDmgPro`.
/// </summary>
[BuffKind(BuffTypeEnum.Skill_JinChuShangHai)]
public sealed class TriggerDamageBuff : LocalBuff
{
    protected override int LeastArgs => 1;

    private bool IsAble => Caster is { } caster && (caster.GetAttrValue(FightAttrId.SkillSceneBuffInOutDmgValue, SkillId) != 0
        || caster.GetAttrValue(FightAttrId.SkillSceneBuffInOutDmgPro, SkillId) != 0);

    protected override void OnActive()
    {
        if (IsAble) HitBearer(GetArgs(0), DamageSourceType.SceneBuffEnter);
    }

    protected override void OnDeActive()
    {
        if (!Entity.IsDead && CanDeplete() && IsAble) HitBearer(GetArgs(0), DamageSourceType.SceneBuffExit);
    }
}
