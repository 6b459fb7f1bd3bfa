namespace MORV.EntityExt;

/// <summary>Dashes and leaps.</summary>
public static partial class SkillActions
{
    private static void DoMove(Skill skill, SkillEventMove node)
    {
        var (caster, target) = (skill.caster, skill.ctrl.Target);
        if (node.useAbsolutePosition)
        {
            if (!caster.IsConstraint) Leap(skill, caster.position.DirOnXZ(node.absolutePosition), node.absolutePosition, node);
            return;
        }
        var (way, distance) = (caster.forward, node.moveDistance);
        Vector3? point = null;
        if (target.TEntity is { IsDead: false } enemy)
        {
            point = node.moveDirType switch
            {
                SKILL_MOVE_POS_TYPE.CasterToTargetInitialPos or SKILL_MOVE_POS_TYPE.ToTargetInitialPos => target.InitialPoint,
                SKILL_MOVE_POS_TYPE.CasterToTargetPos or SKILL_MOVE_POS_TYPE.ToTargetPos
                    or SKILL_MOVE_POS_TYPE.BehindTargetPos => target.CurPoint,
                _ => null,
            };
            if (point is { } to)
            {
                way = caster.position.DirOnXZ(to);
                var away = caster.position.DistanceOnXZ(to);
                distance = node.moveDirType switch
                {
                    SKILL_MOVE_POS_TYPE.ToTargetInitialPos or SKILL_MOVE_POS_TYPE.ToTargetPos =>
                        Math.Abs(Math.Min(distance, away - enemy.boxRadius)),
                    SKILL_MOVE_POS_TYPE.BehindTargetPos => Math.Min(distance, away + enemy.boxRadius),
                    _ => distance,
                };
            }
        }
        if (caster.IsConstraint)
        {
            Turn(caster, way);
        }
        else if (point is { } end && node.relativePosition != Vector3.Zero
            && node.moveDirType >= SKILL_MOVE_POS_TYPE.ToTargetInitialPos)
        {
            var offset = Vector3.Transform(node.relativePosition, Space.LookRotation(way));
            // The leap ends on the ground, whatever the target's height is: the caster would hang in the air until the cast ends.
            if (MotionProxy.Default.ProbeGround(end, end + offset with { Y = 0 }, GroundBelow, out var ground)) end.Y = ground.Y;
            Leap(skill, way, end + offset, node);
        }
        else
        {
            Turn(caster, way);
            skill.ctrl.MoveTo(way, distance, node.moveTime, node.movePower, ignoreGravity: false, node.ignoreCollision);
        }
    }

    /// <summary>Moves the caster through the air to one place.</summary>
    private static void Leap(Skill skill, Vector3 way, Vector3 end, SkillEventMove node)
    {
        Turn(skill.caster, way);
        skill.ctrl.MoveTo(end, node.moveTime, node.movePower, ignoreGravity: true, node.ignoreCollision);
    }

    private static void Turn(EntityBase caster, Vector3 way)
    {
        if (way.LengthSquared() > 0) caster.forward = way;
    }
}
