/*
 * A hit that did damage rolls against argument 0; the heal is a share of the master's maximum HP
 * and does not depend on the damage.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Damage to its bearer heals the bearer's master.</summary>
[BuffKind(BuffTypeEnum.Pet_B2_XianJi)]
public sealed class XianJiBuff : BeHitBuff
{
    protected override int LeastArgs => 2;

    protected override void After(DamageResult damage)
    {
        if (damage.Final > 0 && Succeeds(GetArgs(0)) && Master is { } master)
            Heal(master, FightMath.ExactShare(master.MaxHp, GetArgs(1)), FIGHT_HUD_TYPE.JIA_XUE);
    }
}
