namespace MORV.EntityExt;

/// <summary>
/// The door through which every hit of a skill comes: one batch at a time, opened with the blow, filled with those whom it met, and
/// judged when it is closed.
/// </summary>
public static class SkillProcesser
{
    // Gap: hits are judged.

    public static void OnBeginHit(long atkId, int skillId, int skillLv, Vector3 atkPos, Vector3 atkDir, int[]? passConfigs,
        in AOEHitEffectData hitEffectData, EntityBase? trigger, DamageSourceType sourceType, int extArg)
    {
    }

    /// <summary>True when the entity joined the batch.</summary>
    public static bool OnHit(EntityTargetData target) => false;

    public static void OnHit(List<EntityTargetData> targetList) { }

    public static void OnEndHit() { }
}
