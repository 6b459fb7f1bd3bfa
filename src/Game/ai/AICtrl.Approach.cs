namespace MORV.EntityExt;

/// <summary>Approaching a target, or escaping from it. Distances are measured on the ground.</summary>
public sealed partial class AICtrl
{
    private const int DirectionsOfRetreat = 8;

    /// <summary>Follows the target while the entity casts a skill that allows it.</summary>
    public void AttackMove()
    {
        if (!Entity.IsSkillExecuting() || Entity.isPathing || Entity.GetCurrentSkill() is not { } skill
            || !skill.baseConfig.HasSkillSign(SkillSign.KeepsClosingIn)) return;
        var (nearest, farthest) = (skill.skillCfg.MinAtkRange, skill.skillCfg.MaxAtkRange);
        MoveToTargetNearby(GetCurrValidTarget(), nearest, nearest + (farthest - nearest) * 0.5f, true);
    }

    /// <summary>Finds an enemy and approaches it to the range of the normal attack; false once the entity is there.</summary>
    public bool FindEnemyRealTime()
    {
        if (FindCurrValidTarget(SeekEverywhere) is not { } target) return false;
        foreach (var id in SkillIds)
        {
            if (Entity.GetSkill(id, true) is { IsAttack0: true } skill)
                return MoveToTargetNearby(target, skill.skillCfg.MinAtkRange, skill.skillCfg.MaxAtkRange, true);
        }
        return MoveToTargetNearby(target, 0, 1, true);
    }

    /// <summary>
    /// Walks until the distance to the target is within the given range. True while the entity has to walk, or can't walk.
    /// </summary>
    public bool MoveToTargetNearby(EntityBase? target, float minRange, float maxRange, bool forcePath)
    {
        if (target is null) return false;
        if (!Entity.CanPath(true) || (!forcePath && Entity.isPathing)) return true;
        if (IsInBand(target, minRange, maxRange)) return false;
        var direction = target.position.DirOnXZ(Entity.position, Entity.forward);
        var distance = RandomSource.Range(minRange, maxRange);
        var isTooFar = Entity.position.DistanceOnXZ(target.position) > maxRange;
        Entity.PathTo(isTooFar ? target.position + direction * distance
            : CircleScanReachablePoint(direction, target.position, distance, DirectionsOfRetreat, true), null, false);
        return true;
    }

    /// <summary>Runs straight away from the target in `targetAIGId`; true once the target is far enough away, or gone.</summary>
    public bool Escape(int dist)
    {
        if (Entity.targetAIGId == 0 || EntityManager.Instance.GetUpdateEntity(Entity.targetAIGId) is not { IsDead: false } target
            || Entity.position.DistanceOnXZ(target.position) >= dist) return true;
        Entity.MoveTo(target.position.DirOnXZ(Entity.position));
        return false;
    }

    public bool InRange(float dist) =>
        GetCurrValidTarget() is { } target && Entity.position.DistanceOnXZ(target.position) <= dist;

    /// <summary>
    /// Finds a point at the given distance from `finalPoint` with free ground between the two. Tries `scanCount` directions; if
    /// all are blocked, returns the farthest point that was reached.
    /// </summary>
    /// <param name="pingpong">Whether to try directions to the left and right of the first one in turn.</param>
    public static Vector3 CircleScanReachablePoint(Vector3 initDir, Vector3 finalPoint, float distance,
        int scanCount, bool pingpong)
    {
        var (reached, best) = (finalPoint, 0f);
        for (var i = 0; i < scanCount; i++)
        {
            var angle = 360f / scanCount * i;
            if (pingpong && i % 2 == 1) angle = -angle;
            var candidate = finalPoint + Vector3.Transform(initDir, Space.FromAngles(0, angle, 0)) * distance;
            if (NavGround.Current is not { } mesh || !mesh.Ray(finalPoint, candidate, out var hit)) return candidate;
            if (hit.Distance > best) (reached, best) = (hit.Point, hit.Distance);
        }
        return reached;
    }

    private bool IsInBand(EntityBase target, float minRange, float maxRange)
    {
        var distance = Entity.position.DistanceOnXZ(target.position);
        return distance >= minRange && distance <= maxRange;
    }
}
