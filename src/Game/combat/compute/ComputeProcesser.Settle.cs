/*
 * Turns the lists that a computed hit left in its ComputeContext into changes of HP, armor,
 * clearing, attributes and buffs. The private Process methods handle one list after another:
 * targets that resisted, damage, buffs, formula results and throwing back. Later steps rely on
 * earlier ones: a buff may take over the final damage of its target, and formula results and
 * throwing back skip entities that are no longer registered. The public methods need no context
 * and act on a single entity directly.
 */
namespace MORV.EntityExt;

/// <summary>
/// Applies the results of a hit. Each of them may kill, revive, remove or summon an entity, and even end the fight. Entities that
/// left the scene take no more changes and buffs by themselves; the other steps check it.
/// </summary>
public static partial class ComputeProcesser
{
    /// <summary>The least effect of a formula.</summary>
    private const int LeastEffect = 1;

    /// <summary>Changes an attribute of <paramref name="def"/> at once, and shows the change.</summary>
    public static void ImmediatelySettle(ConfigSerDataFightFormula formula, EntityBase def, EntityBase? atk, int effect)
    {
        // The effect comes without a direction and the operation gives the sign: 50 with
        // Settle_Op_Sub becomes -50.
        var change = formula.Operation == FormulaConst.Settle_Op_Add ? effect : -effect;
        switch ((FightAttrId)formula.AttributeId)
        {
            // Must stand before the plain HP case. It leaves the method, so a healing formula
            // neither revives the dead nor shows anything.
            case FightAttrId.CurrentHP when change > 0 && def.IsDead: return;
            case FightAttrId.CurrentHP: def.SetHp(change, isMakeDead: true); break;
            case FightAttrId.CurrentMagic: def.ChangeMp(change); break;
            case FightAttrId.CurrentUnhit: def.SetArmor(change); break;
            // Other attributes go to the entity's own attribute set. Without one nothing changes,
            // yet the formula is still shown.
            default: def.Charactor.mData?.Attr.IncreaseSimple(formula.AttributeId, change); break;
        }
        VisionProcesser.FormulaSettle(formula, def, atk, effect);
    }

    /// <summary>Takes HP and shows the number.</summary>
    public static void ProcessBufferDamage(EntityBase? atk, EntityBase def, int damage, int damageType)
    {
        def.SetHp(-damage, isMakeDead: true);
        VisionProcesser.PopHpDam(atk, def, damage, (FIGHT_HUD_TYPE)damageType, null, null, HUD_UPDATE_CONFIG_CONTENT.NONE);
    }

    /// <summary>Throws back a target that the server reports dead.</summary>
    public static void ProcessDeadHitBack(EntityBase? atk, EntityBase? def, ConfSkillLevel? confSkillLevel)
    {
        if (atk is not null && def is { IsDead: true } && confSkillLevel is not null)
            HitBackFeatureHelper.Exec(new HitBackArgs(atk, def, confSkillLevel));
    }

    private static void ProcessGod(ComputeContext context)
    {
        foreach (var god in context.Gods)
        {
            VisionProcesser.PopHpDam(context.Attacker, god, 0, FIGHT_HUD_TYPE.MIAO_YI,
                null, null, HUD_UPDATE_CONFIG_CONTENT.NONE);
        }
    }

    private static void ProcessDamageSettle(ComputeContext context)
    {
        var attacker = context.Attacker;
        // Stands before the check for results, so the clearing is reset even if the hit damaged
        // nobody.
        if ((ComputeType)context.DamageFormula == ComputeType.Liquidation) attacker.ResetClearing();
        // Without damaged targets, the extra damage, the tired value, the sounds and both settle
        // hooks are skipped too.
        if (context.DamageResults.Count == 0) return;
        CustomProcesser.Instance.ComputeSettleBefore(context);
        // Read once, after the hooks, so that all targets are treated alike. If false, the
        // targets' HP and armor aren't settled here, but callbacks and display still run, and
        // extra damage is applied in either case.
        var settlesNow = context.SettlesNow;
        foreach (var result in Walk.Over(context.DamageResults))
        {
            if (settlesNow) Settle(context, result);
            // Settle may just have removed the target, so this is asked only now.
            if (result.Target.IsRegistered) result.Target.OnBeHitAfter(context, result);
            VisionProcesser.DamageProcess(context, result);
        }
        foreach (var result in Walk.Over(context.ExtDamageResults)) Settle(context, result);
        var tired = attacker.GetAttrValue(FightAttrId.SkillHitCutTiredValue, context.Skill.ID);
        if (tired != 0) attacker.IncreaseTired(-tired);
        FightSoundManager.Instance.LocalProcess(context);
        // Rebound may have killed and removed the attacker by now.
        if (attacker.IsRegistered) attacker.OnHitAfter(context);
        CustomProcesser.Instance.ComputeSettleAfter(context);
    }

    private static void Settle(ComputeContext context, DamageResult result)
    {
        var (attacker, target) = (context.Attacker, result.Target);
        // With a final damage of 100 and 30 counteracted, HP changes by 30 - 100 = -70. The flag
        // is set before DamageProcess gets the result.
        if (target.TryCounteractHp(result.Final, out var counteracted)) result.TypeFlags |= FormulaConst.Damage_Flag_Counteract;
        target.SetHp(counteracted - result.Final, isMakeDead: true);
        if (!target.IsFreeUnhit) target.SetArmor(-result.Armor);
        // Life steal comes before rebound: an attacker with 10 HP, 20 suck and 25 rebound is left
        // with 5 instead of dying. A dead attacker gains nothing, so life steal can't revive it.
        if (result.Suck > 0 && !attacker.IsDead) attacker.SetHp(result.Suck, isMakeDead: true);
        if (result.Rebound > 0) attacker.SetHp(-result.Rebound, isMakeDead: true);
        // The share is taken from the whole final damage, with the counteracted part: from 100 in
        // the example above, not from 70.
        var clearing = target.GetAttrValue(
            FightHelper.IsPvP() ? FightAttrId.PvPDmgTransferClearPro : FightAttrId.DmgTransferClearPro);
        target.IncreaseClearing(FightMath.Share(result.Final, clearing));
    }

    private static void Settle(ComputeContext context, ExtDamageResult result)
    {
        // The two amounts are independent: a result with only Clear raises the clearing and shows
        // nothing.
        if (result.Final > 0) result.Target.SetHp(-result.Final, isMakeDead: true);
        if (result.Clear > 0) result.Target.IncreaseClearing(result.Clear);
        if (result.Final > 0) VisionProcesser.ExtDamageProcess(context, result);
    }

    private static void ProcessBuffer(ComputeContext context)
    {
        foreach (var result in Walk.Over(context.BufferResults))
        {
            var data = BuffOf(context, result.Conf, result.BaseConf);
            data.FormulaResults = result.FormulaResults;
            // Damage over time gets the final damage that this hit dealt to the same target, or 0
            // if there is no damage result for it.
            data.ExtraArgs = (BuffTypeEnum)result.BaseConf.State switch
            {
                BuffTypeEnum.HpOverTime or BuffTypeEnum.Burn or BuffTypeEnum.Poison =>
                    [context.GetDamageResult(result.Target)?.Final ?? 0],
                BuffTypeEnum.Infect => [context.Indirect!, context.Skill],
                _ => null,
            };
            // An attacker that left the scene isn't handed on as an entity, but the data still
            // holds its gid.
            result.Target.AttackBuffer(context.Attacker.IsRegistered ? context.Attacker : null, data);
        }
    }

    private static void ProcessCommonSettle(ComputeContext context)
    {
        foreach (var result in Walk.Over(context.CommonResults))
        {
            if (!result.Target.IsRegistered) continue;
            // Effects of 0 or less are raised to 1.
            var (row, effect) = (result.Result.Config, Math.Max(LeastEffect, result.Result.Effect));
            if (row.Mode == FormulaConst.Settle_Immediately)
            {
                ImmediatelySettle(row, result.Target, context.Attacker, effect);
                continue;
            }
            // Modes other than the immediate one need a buff to carry the effect. If its rows are
            // missing, only this result is skipped.
            var conf = BuffManager.Instance.GetSkillBuff(row.BufferId);
            var baseConf = BuffManager.Instance.GetBaseConfByLevelId(row.BufferId);
            if (conf is null || baseConf is null)
            {
                GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "[伤害计算] 公式{0}的状态{1}不存在", row.ID, row.BufferId);
                continue;
            }
            var data = BuffOf(context, conf, baseConf);
            // The result is a struct, so the buff gets a copy with the raised effect and the
            // context keeps the computed one.
            data.FormulaResult = result.Result with { Effect = effect };
            result.Target.AttackBuffer(context.Attacker.IsRegistered ? context.Attacker : null, data);
        }
    }

    private static BuffData BuffOf(ComputeContext context, ConfigSerDataSkillBuff conf, ConfigSerDataSkillBuffBase baseConf) =>
        new() { AttackGId = context.Attacker.gid, Skill = context.Skill, Conf = conf, BaseConf = baseConf };

    private static void ProcessBeatFly(ComputeContext context)
    {
        foreach (var result in Walk.Over(context.DamageResults))
            if (result.Target.IsRegistered) HitBackFeatureHelper.Exec(HitBackArgs.FromContext(context, result));
    }
}
