namespace MORV.EntityExt.Buffers;

/// <summary>A hit with a single target does more damage.</summary>
[BuffKind(BuffTypeEnum.Skill_Passive_JingZhun)]
public sealed class JingZhunBuff : HitBuff
{
    protected override bool ComesLast => true;

    protected override void Normal(ComputeContext context)
    {
        if (context.DamageResults is [var only])
            only.Final = only.Aggro = FightMath.Scaled(only.Final, Entity.GetAttrValue(FightAttrId.HitOnlyOneDmgAddPro));
    }
}
