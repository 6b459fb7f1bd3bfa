namespace MORV.EntityExt.Buffers;

/// <summary>Adds to attributes of its bearer the values of other attributes of its caster.</summary>
[BuffKind(BuffTypeEnum.Skill_JueDuiLingDu_ShuXingZhuanYi)]
public sealed class ShuXingZhuanYiBuff : LocalBuff
{
    protected override void OnActive()
    {
        if (Caster is not { } caster) return;
        for (var i = 0; i + 1 < GetArgsLength(); i += 2) ChangeAttr((FightAttrId)GetArgs(i + 1), caster.GetAttrValue(GetArgs(i)));
    }
}
