/*
 * A critical hit on the bearer charges the buff, and the bearer's next computed blow spends the
 * charge. `Before` adds the damage attributes for that blow only, and `After` takes them back and
 * clears `Trigger`. The charge comes from the `BeHitAfter` event, so activation subscribes to it
 * besides the registration done by the base.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>After a critical hit on its bearer, the bearer's next hit is stronger.</summary>
[BuffKind(BuffTypeEnum.Pet_A_BaoFu1)]
public sealed class BaoFuBuff_1 : HitBuff
{
    private bool Trigger;

    protected override int LeastArgs => 2;

    protected override void Before(ComputeContext context, List<EntityBase> defs)
    {
        if (!Trigger) return;
        ChangeAttr(FightAttrId.DmgAddx, GetArgs(0));
        ChangeAttr(FightAttrId.DmgAdd, GetArgs(1));
    }

    protected override void After(ComputeContext context)
    {
        if (!Trigger) return;
        Trigger = false;
        TakeBack();
    }

    protected override void OnActive()
    {
        Trigger = false;
        Ctrl.BeHitAfter += OnBeHitAfter;
        base.OnActive();
    }

    protected override void OnDeActive()
    {
        Ctrl.BeHitAfter -= OnBeHitAfter;
        base.OnDeActive();
    }

    private void OnBeHitAfter(ComputeContext context, DamageResult damage)
    {
        // `|=` keeps a charge through later hits that aren't critical. The text below therefore
        // pops up at each hit taken while charged.
        Trigger |= (damage.TypeFlags & FormulaConst.Damage_Flag_Crit) != 0;
        if (Trigger) VisionProcesser.PopHpDam(Entity.gid, Entity, 0, FIGHT_HUD_TYPE.HEN_YI);
    }
}
