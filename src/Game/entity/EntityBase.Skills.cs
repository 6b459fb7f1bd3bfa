/*
 * Passes requests about casting, buffs, hits and summoned helpers to the component in charge, and
 * answers with a neutral value such as false, 0 or null when the entity lacks that component. A
 * local cast runs through UseSkill, which asks CanUseSkill first and starts nothing unless the
 * answer is None. A cast ordered by the server enters at SyncUseSkill and skips those checks.
 * Reports of hits are handed on to those of the buff, skill, AI and plate components that each
 * kind concerns.
 */
namespace MORV.EntityExt;

/// <summary>Skills, buffs, hits and helpers, with checks that involve several components.</summary>
public partial class EntityBase
{
    /// <summary>Uses a skill if nothing forbids it.</summary>
    public virtual SkillResult UseSkill(int skillId, int skillLv, long targetId, Vector3? targetPos, bool forceAuto)
    {
        // Range is left unchecked here, so a skill out of reach still gets to SkillCtrl; only
        // GetCanUseSkills asks for the range check.
        var result = CanUseSkill(skillId, checkRange: false);
        // The `!` holds because CanUseSkill returns Null, not None, for an entity without
        // SkillCtrl.
        return result != SkillResult.None ? result
            : SkillCtrl!.UseSkill(skillId, skillLv, targetId, targetPos, forceAuto, SkillLockTarget());
    }

    /// <summary>An entity without AI can't use skills.</summary>
    public SkillResult CanUseSkill(int skillId, bool checkRange)
    {
        // None means that nothing objects. Only the skill component's own check gives a specific
        // reason; a refusal by AI, buffs or animation comes back as Unknown.
        if (SkillCtrl is not { } skills) return SkillResult.Null;
        if (!CanUseSkillUnderAI(skillId)) return SkillResult.Unknown;
        var result = skills.CanUseSkill(skillId, checkRange);
        if (result != SkillResult.None) return result;
        // The animation check is told whether the skill is a roll, so it can judge rolls
        // differently from other skills.
        return CanUseSkillUnderBuff(skillId) && CanUseSkillUnderAnim(IsRollSkill(skillId))
            ? SkillResult.None : SkillResult.Unknown;
    }

    /// <summary>Moves the entity to the position from which the server has it cast, and starts the cast.</summary>
    public void SyncUseSkill(int skillId, int skillLv, long targetId, Vector3? targetPos, bool forceAuto, int comboIndex,
        Vector3 entityPos, Vector3 entityDir)
    {
        if (SkillCtrl is not { } skills) return;
        // The motion sync gets the same place and direction as the entity itself, with needSync
        // off because they came from the server.
        MotionSyncCtrl?.SetParam(entityPos, entityDir, needSync: false);
        // The setter logs and ignores an invalid position; the entity then stays where it is, but
        // still turns and casts.
        position = entityPos;
        forward = entityDir;
        // A dead entity is still moved and turned; only the cast is left out.
        if (!IsDead) skills.SyncUseSkill(skillId, skillLv, targetId, targetPos, forceAuto, comboIndex);
    }

    /// <summary>The server refused a cast. For the own hero a tip shows the reason.</summary>
    public void SyncUseSkillFailure(int skillId, int skillLv, SkillResult reason)
    {
        SkillCtrl?.SyncUseSkillFailure(skillId, skillLv, reason);
        if (entityType == EntityType.Role) FightTipHelper.Show(reason);
    }

    /// <summary>
    /// The answer comes from the scene, not from this entity; UseSkill passes it on with each cast.
    /// </summary>
    public virtual bool SkillLockTarget() => ScenesManager.Instance.RoleSkillLockTarget();

    /// <summary>Adds all skills that can be used now, except rolls.</summary>
    public bool GetCanUseSkills([ChangedForScripts] List<int> results)
    {
        if (SkillCtrl is not { } skills || _EntityData.initiativeSkill is not { } own) return false;
        // The list is added to, not cleared, so the result compares counts: a list that arrives
        // with 3 entries and leaves with 3 gives false.
        var before = results.Count;
        foreach (var skillId in own.Keys)
        {
            // The replacement is both tested and returned, not the entity's own id: if 10 is
            // mapped to 20, the list receives 20.
            var mapped = skills.GetMapSkillId(skillId);
            if (!IsRollSkill(mapped) && CanUseSkill(mapped, checkRange: true) == SkillResult.None) results.Add(mapped);
        }
        return results.Count > before;
    }

    public List<int> GetCanUseSkills()
    {
        var results = new List<int>();
        GetCanUseSkills(results);
        return results;
    }

    /// <summary>
    /// With `useMap` the lookup goes through GetSkill, otherwise through GetPrimitiveSkill, which
    /// SyncSkillStatus also uses.
    /// </summary>
    public Skill? GetSkill(int skillId, bool useMap) =>
        useMap ? SkillCtrl?.GetSkill(skillId) : SkillCtrl?.GetPrimitiveSkill(skillId, 0);

    public Skill? GetCurrentSkill() => SkillCtrl?.GetCurrentSkill();

    public List<EntitySkillData> GetAllSkillList() => SkillCtrl?.GetEntitySkillList() ?? [];

    public bool GetSkillCD(int skillId, out float cd)
    {
        // Set first because the call below is skipped without SkillCtrl, and `cd` must have a
        // value even then.
        cd = 0;
        return SkillCtrl?.GetSkillCD(skillId, out cd) ?? false;
    }

    public void ChangeSkillMap(int sourceId, int destId, int destLv) => SkillCtrl?.MapSkill(sourceId, destId, destLv);

    public void RemoveSkillMap(int sourceId) => SkillCtrl?.RemoveMap(sourceId);

    /// <summary>
    /// Without SkillCtrl an id stands for itself, so callers can use the result unchecked.
    /// </summary>
    public int GetMapSkillId(int id) => SkillCtrl?.GetMapSkillId(id) ?? id;

    public void BreakSkill(int breakValue) => SkillCtrl?.Break(breakValue, force: false);

    public void DoSkillEventType(int skillId, int comboIndex, SKILL_LOGIC_STATE_TYPE stateType, SKILL_EVENT_TYPE eventType) =>
        SkillCtrl?.DoSkillEventType(skillId, comboIndex, stateType, eventType);

    public void SetSkillCDTick(int skillId, float tick) => SkillCtrl?.GetSkill(skillId)?.ChangeCDTick(tick);

    /// <summary>Applies a skill's cooldown and charges from the server.</summary>
    public void SyncSkillStatus(int skillId, float tick, int num, float numTick)
    {
        if (SkillCtrl?.GetPrimitiveSkill(skillId, 0) is not { } skill) return;
        skill.ChangeCDTick(tick);
        skill.ChangeUseCDTick(num, numTick);
    }

    public void ResetSkillCDTick()
    {
        foreach (var skillId in _EntityData.skillInUse ?? [])
            if (skillId > 0) SetSkillCDTick(skillId, 0);
    }

    /// <summary>The number of hits in a row.</summary>
    public int GetComboConter() => SkillCtrl?.comboCounter ?? 0;

    public int lastHitNum => SkillCtrl?.lastHitNum ?? 0;

    public bool IsRollSkill(int skillId) => SkillCfgMgr.Instance.GetSkillBaseCfg(skillId).IsRoll();

    public bool IsAttack0Skill(int skillId) => SkillCfgMgr.Instance.GetSkillBaseCfg(skillId).IsAttack0();

    /// <summary>The skill on a button; 0 for an empty one.</summary>
    public int GetSkillIdFromPos(int pos) =>
        _EntityData.skillInUse is { } inUse && (uint)pos < (uint)inUse.Length ? inUse[pos] : 0;

    /// <summary>
    /// The default covers both a missing table and a skill that isn't in it.
    /// </summary>
    public int GetSkillLevel(int skillId, int defaultLevel) =>
        _EntityData.skill is { } levels && levels.TryGetValue(skillId, out var level) ? level : defaultLevel;

    public void AttackBuffer(EntityBase? atk, BuffData data) => BuffCtrl?.Attach(atk, data);

    public void RemoveBuff(long buffGId) => BuffCtrl?.Remove(buffGId);

    public void RemoveBuffByConfigId(int configId) => BuffCtrl?.RemoveByConfigId(configId);

    public void RemoveBuffByConfigId(int configId, long atkGId) => BuffCtrl?.RemoveByConfigId(configId, atkGId);

    /// <summary>
    /// The entity's own switch is asked first; if it is off, or there is no BuffCtrl, no buff can
    /// be added.
    /// </summary>
    public bool CanAddBuff(long atkGId, int buffId) => canAddBuff && (BuffCtrl?.CanAdd(atkGId, buffId) ?? false);

    public bool HasBuffState(int state) => BuffCtrl?.HasBuffState(state) ?? false;

    public bool HasBuffId(int id) => BuffCtrl?.HasBuffId(id) ?? false;

    public void SyncBuff(p_buff[]? buffs) => BuffCtrl?.Sync(buffs);

    public BuffBase? GetBuffer(int buffGId) => BuffCtrl?.GetBuffer(buffGId);

    public bool GetBuffers([ChangedForScripts] List<BuffBase>? outList, EntityBase atk, int bufferId) =>
        BuffCtrl?.GetBuffers(outList, atk, bufferId) ?? false;

    public int GetBufferCountByBenefit(int benefit) => BuffCtrl?.GetCountByBenefit(benefit) ?? 0;

    /// <summary>
    /// Null without BuffCtrl, unlike GetAllSkillList, which then gives an empty list.
    /// </summary>
    public List<BuffDataForLua>? GetBuffIconList() => BuffCtrl?.BuffIconList;

    public bool GetBuffVisibleEffect() => BuffCtrl?.GetVisibleEffect() ?? false;

    public void SetBuffVisibleEffect(bool isVisible) => BuffCtrl?.SetVisibleEffect(isVisible);

    /// <summary>Whether a knock-back is moving the entity.</summary>
    public bool IsHitBacking() => BuffCtrl is { IsHitBacking: true };

    /// <summary>
    /// Buffs learn only the skill's id; level and target go no further.
    /// </summary>
    public void OnUseSkill(int skillId, int skillLv, long targetId) => BuffCtrl?.OnUseSkill(skillId);

    public void OnHitAfter(ComputeContext context)
    {
        BuffCtrl?.OnHitAfter(context);
        SkillCtrl?.OnHitAfter(context);
        AICtrl?.OnHitAfter(context);
    }

    public void OnHitAfter(List<EntityBase>? entities)
    {
        // Null and empty lists are dropped here, so the components get at least one entity. Buffs
        // are not told of this kind of report.
        if (entities is not { Count: > 0 }) return;
        SkillCtrl?.OnHitAfter(entities);
        AICtrl?.OnHitAfter(entities);
    }

    public void OnBeHitAfter(ComputeContext context, DamageResult damageResult)
    {
        BuffCtrl?.OnBeHitAfter(context, damageResult);
        AICtrl?.OnBeHitAfter(context, damageResult);
        HudCtrl?.OnBeHitAfter();
    }

    /// <summary>
    /// Called for a hit that the server reports. A negative id stands for a skill, whose level scales the aggro of the hit.
    /// </summary>
    public void OnBeHitAfter(EntityBase atk, int skillId, int damage)
    {
        // Example: for id -5 the level of skill 5 is looked up in the attacker's table, or taken
        // as 1. With a rate of one and a half times UnitOfPercent, 101 damage becomes 151.5 and is
        // rounded up to 152. Multiplying as double keeps large damage from overflowing. Without a
        // row for the skill, damage stays unscaled.
        if (skillId < 0 && SkillCfgMgr.Instance.FindSkillCfg(-skillId, atk.GetSkillLevel(-skillId, 1)) is { } level)
            damage = (int)Math.Ceiling((double)damage * level.AggroRate / Constants.UnitOfPercent);
        // The number serves the AI only; no HP is changed here.
        AICtrl?.OnBeHitAfter(atk, damage);
        HudCtrl?.OnBeHitAfter();
    }

    /// <summary>Summons one of the groups that the skill's level lists, chosen at random.</summary>
    public void Summon(int skillId, int skillLv, Vector3 summonPoint)
    {
        if (SummonCtrl is not { } summons
            || SkillCfgMgr.Instance.GetSkillCfg(skillId, skillLv)?.SummonMonster is not { Length: > 0 } groups) return;
        // The draw happens once per call, and every entry of the drawn group is summoned. A null
        // group summons nothing.
        foreach (var entry in groups[RandGen.Rand(groups.Length)] ?? [])
        {
            // Each entry needs at least six numbers, in the order read here. An entry starting 7,
            // 2, 5, 1 asks for summon 7 with count 2, max 5 and random on; any fourth number but 1
            // turns random off.
            summons.Summon(new SummonData
            {
                summonId = entry[0],
                count = entry[1],
                max = entry[2],
                random = entry[3] == 1,
                randomRange = entry[4] / Constants.UnitOfDistance,
                Mode = entry[5],
                summonPoint = summonPoint,
            });
        }
    }

    public void Summon(SummonData summonData) => SummonCtrl?.Summon(summonData);

    public bool CanSummon(int summonId) => SummonCtrl?.CanSummon(summonId) ?? false;

    public void SetSummonLimit(int summonId, int max) => SummonCtrl?.SetLimit(summonId, max);

    public void UnSummon(int summonId) => SummonCtrl?.UnSummon(summonId);

    public void SummonDie(int summonId, long entityGId) => SummonCtrl?.OnSummonDie(summonId, entityGId);
}
