/*
 * On activation it refills the bearer's armor from its arguments and the caster's attributes, then
 * may cancel armor recovery; under server control only the cancelling is done here.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Restores armor, if its caster has `ArmorReturnPro` or `ArmorReturnValue`.</summary>
[BuffKind(BuffTypeEnum.Skill_BingHuanHuiJia)]
public sealed class BingHuanHuiJiaBuff : BuffBase
{
    protected override int LeastArgs => 4;

    protected override void OnActive()
    {
        if (!IsServerCtrl && !Refill()) return;
        if (GetArgs(3) != 0) Entity.CancelRecoverArmor();
    }

    private bool Refill()
    {
        // With argument 2 set, a bearer whose armor is already gone gets none back.
        if (Entity.MaxArmor == 0 || (GetArgs(2) != 0 && Entity.Armor == 0) || Caster is not { } caster) return false;
        var (ratio, value) = (caster.GetAttrValue(FightAttrId.ArmorReturnPro), caster.GetAttrValue(FightAttrId.ArmorReturnValue));
        if (ratio == 0 && value == 0) return false;
        // The caster's ratio is added to argument 0 before the share of the maximum is taken.
        Entity.SetArmor(GetArgs(1) + value + FightMath.ExactShare(Entity.MaxArmor, GetArgs(0) + ratio));
        return true;
    }
}
