namespace MORV.EntityExt;

/// <summary>Dashes and leaps.</summary>
public static partial class SkillActions
{
    private static void DoMove(Skill skill, SkillEventMove node)
    {
        var (caster, target) = (skill.caster, skill.ctrl.Target);
        if (node.useAbsolutePosition)
        {
            if (caster.IsConstraint) return;
            Turn(caster, caster.position.DirOnXZ(node.absolutePosition));
            Leap(skill, node, node.absolutePosition);
            return;
        }
        var aim = AimOf(node.moveDirType, target);
        var way = aim is { } place ? caster.position.DirOnXZ(place) : caster.forward;
        Turn(caster, way);
        if (caster.IsConstraint) return;
        if (aim is { } end && node.relativePosition != Vector3.Zero
            && node.moveDirType >= SKILL_MOVE_POS_TYPE.ToTargetInitialPos)
        {
            var offset = Vector3.Transform(node.relativePosition, Space.LookRotation(way));
            // The leap ends on the ground, whatever the target's height is: the caster would hang in the air until the cast ends.
            if (MotionProxy.Default.ProbeGround(end, end + offset with { Y = 0 }, GroundBelow, out var ground)) end.Y = ground.Y;
            Leap(skill, node, end + offset);
            return;
        }
        var length = aim is null ? node.moveDistance
            : DashLength(node, caster.position.DistanceOnXZ(aim.Value), target.TEntity!.boxRadius);
        skill.ctrl.MoveTo(way, length, node.moveTime, node.movePower, ignoreGravity: false, node.ignoreCollision);
    }

    /// <summary>The place that a move aims at; null for a move straight ahead, and without a living target.</summary>
    private static Vector3? AimOf(SKILL_MOVE_POS_TYPE type, AttackTarget target) => type switch
    {
        _ when !target.HasTarget => null,
        SKILL_MOVE_POS_TYPE.CasterToTargetInitialPos or SKILL_MOVE_POS_TYPE.ToTargetInitialPos => target.InitialPoint,
        SKILL_MOVE_POS_TYPE.CasterToTargetPos or SKILL_MOVE_POS_TYPE.ToTargetPos or SKILL_MOVE_POS_TYPE.BehindTargetPos =>
            target.CurPoint,
        _ => null,
    };

    /// <summary>Some dashes end at the near or far side of the target, if they get that far.</summary>
    private static float DashLength(SkillEventMove node, float distance, float targetRadius) => node.moveDirType switch
    {
        SKILL_MOVE_POS_TYPE.ToTargetInitialPos or SKILL_MOVE_POS_TYPE.ToTargetPos =>
            Math.Abs(Math.Min(node.moveDistance, distance - targetRadius)),
        SKILL_MOVE_POS_TYPE.BehindTargetPos => Math.Min(node.moveDistance, distance + targetRadius),
        _ => node.moveDistance,
    };

    /// <summary>Moves the caster through the air to one place.</summary>
    private static void Leap(Skill skill, SkillEventMove node, Vector3 end) =>
        skill.ctrl.MoveTo(end, node.moveTime, node.movePower, ignoreGravity: true, node.ignoreCollision);

    private static void Turn(EntityBase caster, Vector3 way)
    {
        if (way.LengthSquared() > 0) caster.forward = way;
    }
}
