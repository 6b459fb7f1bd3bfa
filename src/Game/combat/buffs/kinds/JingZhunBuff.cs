namespace MORV.EntityExt.Buffers;

/// <summary>A blow that meets only one strikes harder.</summary>
[BuffKind(BuffTypeEnum.Skill_Passive_JingZhun)]
public sealed class JingZhunBuff : BlowBuff
{
    protected override bool ComesLast => true;

    protected override void Normal(ComputeContext context)
    {
        if (context.DamageResults is [var only])
            only.Final = only.Aggro = FightMath.Scaled(only.Final, Entity.GetAttrValue(FightAttrId.HitOnlyOneDmgAddPro));
    }
}
