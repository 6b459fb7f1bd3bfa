namespace MORV.EntityExt;

/// <summary>
/// The door through which every hit of a skill comes: one batch at a time, opened with the blow, filled with those whom it met, and
/// judged when it is closed. What is judged may open the next one.
/// </summary>
public static class SkillProcesser
{
    private static ComputeContext? _Context;

    /// <param name="passConfigs">The first one is the section of the skill that counts. Without any the batch hits nobody.</param>
    /// <param name="extArg">The damage of a bomb of poison.</param>
    public static void OnBeginHit(long atkId, int skillId, int skillLv, Vector3 atkPos, Vector3 atkDir, int[]? passConfigs,
        in AOEHitEffectData hitEffectData, EntityBase? trigger, DamageSourceType sourceType, int extArg)
    {
        _Context?.Dispose();
        _Context = null;
        var tables = SkillCfgMgr.Instance;
        if (passConfigs is not [var section, ..] || EntityManager.Instance.GetUpdateEntity(atkId) is not { } attacker
            || tables.GetSkillBaseCfg(skillId) is not { } skill || tables.FindSkillCfg(skillId, skillLv) is not { } level) return;
        _Context = ComputeProcesser.CreateContext(attacker, trigger, level, skill, section, atkPos, atkDir, sourceType);
        _Context.HitEffect = hitEffectData;
        if (sourceType == DamageSourceType.DuBao) _Context.ExtFinal = extArg;
    }

    /// <summary>True when the entity joined the batch.</summary>
    public static bool OnHit(EntityTargetData target)
    {
        var entity = target.entity;
        if (!entity.canBeAttack || (entity.IsDead && !entity.canBeDieAttack)) return false;
        _Context?.Defenders.Add(entity);
        return true;
    }

    public static void OnHit(List<EntityTargetData> targetList)
    {
        foreach (var target in targetList) OnHit(target);
    }

    public static void OnEndHit()
    {
        using var context = _Context;
        _Context = null;
        // A projectile that still touches whom it has hit strikes nobody, and must not count as one more attack.
        if (context is { Defenders.Count: > 0 }) ComputeProcesser.Process(context, context.Defenders);
    }
}
