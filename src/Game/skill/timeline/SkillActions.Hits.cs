/*
 * Carries out the timeline events that create something in the world: hit areas, projectiles and
 * areas with buffs. Each takes its place and direction from the skill's caster and current target,
 * and falls back to the caster where the target gives none. `DoBullet` and `DoBulletEmitter` both
 * end in `EmitBullet`; the first only aims at the target, the second also locks the projectile
 * onto it. Counts, lifetimes and conditions may come from the caster's attributes through
 * `ReadAttr`.
 */
using System.Globalization;

namespace MORV.EntityExt;

/// <summary>Areas that hit, projectiles, and areas that give buffs.</summary>
public static partial class SkillActions
{
    /// <summary>In a showcase, projectiles with a lifetime above `LongLifetime` get this one.</summary>
    private const float ShownLifetime = 5;
    /// <summary>
    /// The comparison is strict: a lifetime of 10 stays, 10.5 becomes 5.
    /// </summary>
    private const float LongLifetime = 10;

    /// <summary>
    /// A buffer shared by the emitters. Its content is valid only until the next `FindAround`, so
    /// nothing may keep it.
    /// </summary>
    private static readonly List<EntityTargetData> Found = [];

    private static void DoAOE(Skill skill, SkillEventAOE node)
    {
        var (caster, target) = (skill.caster, skill.ctrl.Target);
        // The hits of another player are computed by that player's client or by the server.
        if (caster.entityType == EntityType.Player && caster.isServerCtrl && !FightHelper.IsTakeOverHit(caster.gid)) return;
        var area = AOEManager.Instance.CreateAOE();
        // The area is registered before it starts, so anything that its start sets off already
        // finds it among the breakable ones.
        if (node.canBreak) skill.AddCanBreakAOE(area.gid);
        // A null location is passed only for an area that stays with its caster; otherwise place
        // and direction are fixed now. For the single target, 0 means no restriction. A missing
        // target also has the id 0, so `long.MaxValue` is passed instead; otherwise a
        // single-target area without a target would be unrestricted.
        area.OnStart(new AOEStartData
        {
            skillId = skill.skillId,
            skillLv = skill.skillLv,
            casterGid = caster.gid,
            casterCamp = caster.camp,
            skillEventAOE = node,
            timeSpace = caster.GetTimeSpace(),
            fixedLocation = node.posType == SKILL_POS_TYPE.Caster && node.isFollowEffectPoint ? null
                : new AOELocation(
                    target.GetPoint(node.posType) ?? caster.position, target.GetDir(node.dirType) ?? caster.forward),
            SingleTargetGID = !node.onlySingle ? 0 : target.TGId != 0 ? target.TGId : long.MaxValue,
            SingleTargetAndSelf = node.onlySingleAndSelf,
        });
    }

    private static void DoBullet(Skill skill, SkillEventBullet node)
    {
        // The condition counts only with both an operator and an attribute. An unknown attribute
        // is compared as 0, so "at least 3" then fires nothing.
        if (node.conditionOp != SKILL_EXEC_CONDITION_OP.None && node.opLAttrId != 0
            && !node.conditionOp.EvalOp(ReadAttr(skill, node.opLAttrId, "子弹比较属性") ?? 0, node.opRValue)) return;
        EmitBullet(skill, node, skill.ctrl.Target, lockTarget: false);
    }

    private static void EmitBullet(Skill skill, SkillEventBullet node, AttackTarget? target, bool lockTarget)
    {
        var caster = skill.caster;
        var info = node.bulletInfo;
        if (caster.entityType == EntityType.SkillShow && info.lifetime > LongLifetime)
        {
            // The settings belong to the timeline's node, which later casts use again, so the
            // shorter lifetime goes into a copy.
            info = info.Clone();
            info.lifetime = ShownLifetime;
        }
        // The offset is turned with the caster, so the muzzle stays at the same place relative to
        // its facing.
        var origin = caster.position + Vector3.Transform(info.relaPoint, Space.LookRotation(caster.forward));
        var (way, axis) = (caster.forward, Vector3.UnitY);
        // Without a target entity, aimed projectiles also fly straight ahead.
        if (node.dirType != BULLET_DIR_TYPE.Forward && target?.TEntity is not null)
        {
            var aim = node.dirType == BULLET_DIR_TYPE.TargetInitialPos ? target.InitialPoint : target.CurPoint;
            way = (aim + node.dirRelativePos - origin).Normalized();
            // This is the upward direction made perpendicular to the flight. Turning about it fans
            // a tilted volley out sideways within its own plane; for a level shot it equals the Y
            // axis.
            axis = Vector3.Cross(Vector3.Cross(way, Vector3.UnitY), way).Normalized();
        }
        for (var i = 0; i < node.count; i++)
        {
            // The mode's angle is added to the initial one. Average spreads the projectiles evenly
            // including both ends: from -30 to 30 with a count of 3 and an initial angle of 10,
            // they get -20, 10 and 40. A single projectile falls to the last case, which avoids
            // dividing by zero.
            var angle = node.initAngle + node.angleMode switch
            {
                AngleMode.Random => RandGen.Rand(node.angleL, node.angleR),
                AngleMode.Average when node.count >= 2 => node.angleL + (node.angleR - node.angleL) / (node.count - 1) * i,
                _ => 0,
            };
            var bullet = BulletManager.Instance.CreateEffect();
            bullet.OnStart(new BulletStartData
            {
                casterGId = caster.gid,
                skillId = skill.skillId,
                skillLv = skill.skillLv,
                caster = caster,
                skill = skill,
                info = info,
                initialAngle = angle,
                rollAngle = node.rollAngle,
                target = lockTarget ? target?.TEntity : null,
                location = new BulletLocation(
                    origin, Vector3.Transform(way, Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(angle)))),
                timeSpace = caster.GetTimeSpace(),
            });
            // Each projectile is entered separately, so one volley adds `count` entries under its
            // limit id.
            skill.ctrl.AddLimitBullet(node.limitId, node.limitCount, bullet.gid);
        }
    }

    /// <summary>Fires projectiles at the targets around the caster.</summary>
    private static void DoBulletEmitter(Skill skill, SkillEventBulletEmitter node)
    {
        // Without projectiles the search is skipped; without targets nothing is fired, so the
        // modulo below never divides by zero.
        if (node.bullets.Count == 0 || !FindAround(skill.caster, node)) return;
        var shots = node.emitCount;
        if (node.emitAddCountAttrId != 0) shots += ReadAttr(skill, node.emitAddCountAttrId, "子弹发射次加成次数属性") ?? 0;
        // A target count of 0 or less means no limit. As the list is sorted, a smaller count keeps
        // the nearest.
        var targets = new AttackTarget[Math.Min(node.targetCount > 0 ? node.targetCount : int.MaxValue, Found.Count)];
        for (var i = 0; i < targets.Length; i++)
        {
            targets[i] = new AttackTarget(skill.caster);
            targets[i].SetTarget(Found[i].entity);
        }
        // Other modes fire nothing.
        if (node.emitMode is not (EmitMode.Sequential or EmitMode.Random)) return;
        for (var i = 0; i < shots; i++)
        {
            // Sequential mode cycles through projectiles and targets independently. Five shots
            // with two projectiles and three targets use projectiles 0, 1, 0, 1, 0 on targets 0,
            // 1, 2, 0, 1.
            var number = node.emitMode == EmitMode.Random ? RandomSource.Range(0, node.Shots.Length) : i % node.Shots.Length;
            EmitBullet(skill, node.Shots[number], targets[i % targets.Length], lockTarget: true);
        }
    }

    /// <summary>Finds the targets around the caster, the nearest first.</summary>
    private static bool FindAround(EntityBase caster, SkillEventBulletEmitter node)
    {
        Found.Clear();
        EntityManager.Instance.GetEntityListInArea(
            Found, node.shape, caster.gid, caster.camp, caster.position, caster.forward,
            node.campMask, Constants.AttackableEntityTypeMask);
        // `DoBulletEmitter` cuts the list at its target count, so the order decides who is shot
        // at.
        Found.Sort();
        return Found.Count > 0;
    }

    private static void DoSceneBuff(Skill skill, SkillEventSceneBuff node)
    {
        var (caster, target) = (skill.caster, skill.ctrl.Target);
        // Only the client that controls the caster adds the area, and only while a scene is
        // present.
        if (!caster.IsLocal || ScenesManager.Instance.currentScene is not { } scene) return;
        // The angle is applied before the offset is laid along the direction, so it moves the
        // place of the area too.
        var way = Vector3.Transform(target.GetDir(node.dirType) ?? caster.forward, Space.FromAngles(0, node.relativeAngle, 0));
        var place = (target.GetPoint(node.posType) ?? caster.position)
            + Vector3.Transform(node.relativePoint, Space.LookRotation(way));
        var area = scene.AddEntity(new EntityData
        {
            entityType = EntityType.SceneBuff,
            ownerId = caster.gid,
            bornPos = place,
            boxSize = new Vector3(node.range),
            modelId = node.effectId,
            lifeTime = LifetimeOf(skill, node),
            thing = [node.configId.ToString(CultureInfo.InvariantCulture), node.limitId.ToString(CultureInfo.InvariantCulture)],
            display = Constants.SceneBuffDisplay,
            skill = new Dictionary<int, int> { [skill.skillId] = skill.skillLv },
        });
        // An area that the scene didn't add must not take a place under the limit.
        if (area is not null) skill.ctrl.AddLimitSceneBuff(node.limitId, node.limitCount, area.gid);
    }

    private static int LifetimeOf(Skill skill, SkillEventSceneBuff node)
    {
        var usual = (int)(node.duration * Constants.UnitOfTime);
        if (!node.useDurationId) return usual;
        // The attribute replaces the duration without conversion, so it must already be in the
        // converted unit. An id below 1 gives 0; an unknown attribute falls back to the usual
        // duration.
        return node.durationId < 1 ? 0 : ReadAttr(skill, node.durationId, "场景Buff持续属性") ?? usual;
    }

    /// <summary>
    /// An attribute of the caster; a complex one is read for this skill. For an unknown attribute null, with an error in the log.
    /// </summary>
    private static int? ReadAttr(Skill skill, int attrId, string use)
    {
        if (skill.caster.TryGetAttrValue(attrId, skill.skillId, out var value)) return value;
        GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "[技能-{0}] {2}ID: {1} 不存在!!!", skill.skillId, attrId, use);
        return null;
    }
}
