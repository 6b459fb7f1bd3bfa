/*
 * Sends out a limited number of area pulses at intervals. `OnActive` works out how many,
 * `OnUpdate` runs the timer and uses them up, and `Pulse` describes the area and starts it through
 * `AOEManager`.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Hits the entities around its bearer a few times. The server's buffs do so on this client too.</summary>
[BuffKind(BuffTypeEnum.Skill_WuJianLianYu)]
public sealed class WuJianLianYuBuff : BuffBase
{
    private int Count;
    private float Tick;

    protected override int LeastArgs => 8;

    protected override void OnActive()
    {
        (Tick, Count) = (0, 0);
        if (Caster is not { } caster)
        {
            SetInterrupt();
            return;
        }
        caster.TryGetAttrValue((int)FightAttrId.AngrySkillAoeTime, SkillId, out var more);
        // 3 in argument 3 and 2 from the caster's attribute make 5 pulses.
        Count = GetArgs(3) + more;
    }

    protected override void OnUpdate(float deltaTime)
    {
        // `Tick` starts at 0, so the first pulse comes with the first update.
        if (Count <= 0 || (Tick -= deltaTime) > 0) return;
        Tick = GetArgs(2) / Constants.UnitOfTime;
        // Used up even if no pulse follows because the caster is gone or not angry.
        Count--;
        if (Caster is { } caster && (GetArgs(7) == 0 || caster.Charactor.mStateAngry > 0)) Pulse(caster);
    }

    private void Pulse(EntityBase caster)
    {
        if (RawData.Skill is not { } skill) return;
        var area = AreaOf(caster, skill, GetArgs(5) / Constants.UnitOfDistance, GetArgs(4));
        (area.aoeEffectId, area.aoeEffectPlayTime) = (GetArgs(0), GetArgs(1) / Constants.UnitOfTime);
        area.ignoreTrigger = GetArgs(6) == 0;
        AOEManager.Instance.CreateAOE().OnStart(area);
        caster.DoSkillEventType(skill.ID, 0, SKILL_LOGIC_STATE_TYPE.Windup, SKILL_EVENT_TYPE.Shake);
    }
}
