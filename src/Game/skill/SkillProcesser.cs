namespace MORV.EntityExt;

/// <summary>
/// The entry for every hit of a skill. A batch is opened for the hit, filled with its targets, and computed when it is closed.
/// The computation may open the next batch.
/// </summary>
public static class SkillProcesser
{
    private static ComputeContext? _Context;

    /// <param name="passConfigs">
    /// The first number is the section of the skill that counts. Without any number the batch hits nothing.
    /// </param>
    /// <param name="extArg">The damage of a poison bomb.</param>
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

    /// <summary>True if the entity was added to the batch.</summary>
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
        // Without targets there is no attack to count, as when a projectile still touches the target that it has hit.
        if (context is { Defenders.Count: > 0 }) ComputeProcesser.Process(context, context.Defenders);
    }
}
