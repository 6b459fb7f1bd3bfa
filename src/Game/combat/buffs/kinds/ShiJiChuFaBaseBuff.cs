/*
 * Turns combat events into a counted trigger for its subclasses. While the buff is active,
 * handlers on the events of `Ctrl` pass what happens to `Judge`, which drops events of another
 * type than the configured one, counts the rest through `DoJudge` and calls `Execute` on the
 * chosen entities. `OnInitialzeArgs` must set `Type`, `Count` and `Owner`, as `OnActive` runs it
 * before it subscribes.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Acts after a number of hits that its bearer deals or takes, or of skills that the bearer starts.</summary>
public abstract class ShiJiChuFaBaseBuff : LocalBuff
{
    private int Counter;

    public enum TriggerType
    {
        HitAfter = 1,
        BeHitAfter = 2,
        UseSkill_NotAttack0 = 3,

        /// <summary>Only normal attacks.</summary>
        UseSkill_Any = 4,
    }

    public enum OwnerType
    {
        Self = 1,
        Owner = 2,
        Attacker = 3,

        /// <summary>All targets of the hit.</summary>
        Defender = 4,
    }

    protected TriggerType Type { get; set; }

    protected OwnerType Owner { get; set; }

    protected int Count { get; set; }

    /// <summary>Called for each entity that the buff acts on.</summary>
    protected abstract void Execute(ComputeContext? context, EntityBase owner);

    protected virtual void OnInitialzeArgs() =>
        (Type, Count, Owner) = ((TriggerType)GetArgs(0), GetArgs(1), (OwnerType)GetArgs(2));

    /// <summary>Counts one more event; true when the buff must act.</summary>
    protected virtual bool DoJudge()
    {
        // With a `Count` of 3 the third event returns true and the count restarts; with 1 or less
        // every event does.
        if (++Counter < Count) return false;
        Counter = 0;
        return true;
    }

    protected override void OnActive()
    {
        OnInitialzeArgs();
        Counter = 0;
        Ctrl.HitAfter += OnHitAfter;
        Ctrl.BeHitAfter += OnBeHitAfter;
        Ctrl.UseSkill += OnUseSkill;
    }

    protected override void OnDeActive()
    {
        Ctrl.HitAfter -= OnHitAfter;
        Ctrl.BeHitAfter -= OnBeHitAfter;
        Ctrl.UseSkill -= OnUseSkill;
    }

    private void OnHitAfter(ComputeContext context) => Judge(context, TriggerType.HitAfter);

    private void OnBeHitAfter(ComputeContext context, DamageResult damage) => Judge(context, TriggerType.BeHitAfter);

    private void OnUseSkill(int skillId)
    {
        if (SkillCfgMgr.Instance.GetSkillBaseCfg(skillId) is not { } skill || skill.IsRoll()) return;
        // One skill counts for one of the two types, not for both. There is no context here, so
        // `Defender` and `Attacker` find nobody to act on.
        Judge(null, skill.IsAttack0() ? TriggerType.UseSkill_Any : TriggerType.UseSkill_NotAttack0);
    }

    private void Judge(ComputeContext? context, TriggerType type)
    {
        // `DoJudge` comes last because it changes the counter, and events that fail the other
        // tests must not count.
        if (!IsEnabled || type != Type || !DoJudge()) return;
        if (Owner == OwnerType.Defender)
        {
            if (context is null) return;
            foreach (var result in Walk.Over(context.DamageResults)) Execute(context, result.Target);
            return;
        }
        var owner = Owner switch
        {
            OwnerType.Self => Entity,
            OwnerType.Owner => Master,
            OwnerType.Attacker => context?.Attacker,
            _ => null,
        };
        if (owner is not null) Execute(context, owner);
    }
}
