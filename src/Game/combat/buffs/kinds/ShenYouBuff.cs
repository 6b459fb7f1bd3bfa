namespace MORV.EntityExt.Buffers;

/// <summary>Revives its bearer before all other such buffs, unless its caster has `ReviveBloodPro`.</summary>
[BuffKind(BuffTypeEnum.Skill_ShenYou)]
public sealed class ShenYouBuff : SelfRebirthBuff
{
    protected override int LeastArgs => 2;

    public override int Priority => 1000;

    protected override bool Rise() => Caster is { } caster && caster.GetAttrValue(FightAttrId.ReviveBloodPro) == 0
        && Revive(Entity, GetArgs(1) + FightMath.ExactShare(Entity.MaxHp, GetArgs(0)), AttackGId, FIGHT_HUD_TYPE.SHEN_YOU);
}
