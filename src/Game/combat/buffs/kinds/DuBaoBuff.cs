/*
 * Under server control it only shows the effect. Otherwise it collects what the bearer's poisons
 * still had to deal, deals a share of it to the bearer, and starts an area hit that carries the
 * same damage in `ExtDuBaoDamage`. Without a poison, a caster or a skill nothing happens.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Deals the remaining damage of the bearer's poison buffs at once, and hits the entities around the bearer.</summary>
[BuffKind(BuffTypeEnum.DuBao)]
public sealed class DuBaoBuff : BuffBase
{
    protected override int LeastArgs => 7;

    private AOEHitEffectData Look => new()
    {
        hasHitEffect = GetArgs(3) > 0,
        hitEffectId = GetArgs(3),
        hitEffectPlayTime = GetArgs(4) / Constants.UnitOfTime,
    };

    protected override void OnActive()
    {
        if (IsServerCtrl)
        {
            Show();
            return;
        }
        List<BuffBase>? poisons = null;
        if (!Ctrl.GetBuffers(ref poisons, (int)BuffTypeEnum.Poison) || Caster is not { } caster || RawData.Skill is not { } skill)
            return;
        // Read first: the damage below may remove the bearer from the scene.
        var area = AreaOf(caster, skill, GetArgs(2) / Constants.UnitOfDistance, GetArgs(5), Look);
        var damage = Settle(caster, poisons!);
        // Only a nonzero argument 6 together with zero settled damage leaves this false.
        area.ignoreTrigger = GetArgs(6) == 0 || damage > 0;
        (area.sourceType, area.ExtDuBaoDamage) = (DamageSourceType.DuBao, damage);
        AOEManager.Instance.CreateAOE().OnStart(area);
    }

    /// <summary>
    /// Returns the damage dealt to the bearer. If the caster's `PoisonBombSettlePro` isn't
    /// positive, it returns 0 and leaves the poisons in place, whatever the arguments say; the area
    /// hit still starts.
    /// </summary>
    private int Settle(EntityBase caster, List<BuffBase> poisons)
    {
        var ratio = caster.GetAttrValue(FightAttrId.PoisonBombSettlePro);
        if (ratio <= 0) return 0;
        var left = 0;
        foreach (var poison in poisons)
            if (poison is IClosing closing) left += closing.AffectClosing();
        // The poisons may go only now, after `AffectClosing` has been asked of each one.
        if (GetArgs(1) != 0) Ctrl.Remove(poisons);
        // Argument 0 only adds to the caster's ratio; it can't bring about a settlement by itself.
        var damage = FightMath.ExactShare(left, ratio + GetArgs(0));
        if (damage > 0) ComputeProcesser.ProcessBufferDamage(caster, Entity, damage, (int)FIGHT_HUD_TYPE.DU_BAO);
        return damage;
    }

    private void Show()
    {
        if (GetArgs(3) <= 0) return;
        EffectManager.Instance.CreateEffect().OnStart(new EffectStartData
        {
            effectId = GetArgs(3),
            playTime = GetArgs(4) / Constants.UnitOfTime,
            initPoint = Entity.position,
            initDir = Entity.forward,
        });
    }
}
