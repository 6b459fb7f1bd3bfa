/*
 * Turns contact into damage and decides what happens when a flight ends. The collider passes the
 * touched targets to OnCollision, which keeps a time for each target so that it isn't hit in every
 * step. OnFinish calls FinishByType, which opens an area or starts the jumps: the first projectile
 * ends and hands its list of reached targets to a second one, which then flies from target to
 * target itself. That second projectile has no collider, so its damage comes from HitTargetOfJump
 * at the end of each leg. Dispose empties the three collections that hold this state.
 */
namespace MORV.EntityExt;

/// <summary>The projectile's hits, and what follows its end: an area, or a jump to the next target.</summary>
public sealed partial class Bullet
{
    /// <summary>
    /// Shared by all projectiles, so its content is valid only within one call of FindBounceTarget.
    /// </summary>
    private static readonly List<EntityTargetData> Found = [];

    /// <summary>The time, in seconds of the projectile's flight, from which on each target may be hit again.</summary>
    private readonly Dictionary<long, float> _DamageTimer = [];

    /// <summary>The targets that the projectile has already reached: jumps choose other targets first.</summary>
    private readonly List<long> _TargetHistory = [];
    /// <summary>
    /// Landings of jumps by target gid, for the limits in MayJumpTo. Hits during the first flight
    /// aren't counted here.
    /// </summary>
    private readonly Dictionary<long, int> _BounceCounts = [];

    private BulletDeathInfo DeathInfo => BulletInfo.deathInfo;

    /// <summary>Hits the touched targets, but none of them twice within the interval.</summary>
    internal void OnCollision(List<EntityTargetData> targets)
    {
        if (targets.Count == 0 || Caster is null || BulletInfo.effectEventCollide is not { ConfigIds.Length: > 0 } record) return;
        BeginHit(record.ConfigIds, record.hitEffectData);
        var last = 0L;
        foreach (var target in targets)
        {
            var id = target.entity.gid;
            // A target hit at 1.0 with an interval of 0.5 gets the time 1.5, and is skipped up to
            // and including 1.5. If OnHit returns false, neither the timer nor the history
            // changes, so the next test tries again.
            if (_DamageTimer.TryGetValue(id, out var time) && time >= Elapsed || !SkillProcesser.OnHit(target)) continue;
            _DamageTimer[id] = Elapsed + BulletInfo.interval;
            last = id;
        }
        // Only the last target hit in this test is remembered. Others hit together with it still
        // count as not reached, and the first jump may choose them.
        if (last != 0 && !IsBounce && DeathInfo.deathType == BulletDeathType.Bounce) _TargetHistory.Add(last);
        SkillProcesser.OnEndHit();
    }

    /// <summary>
    /// Uses the camp stored at the start, so a caster that changes sides or leaves doesn't change
    /// whom the projectile looks for.
    /// </summary>
    internal bool FindTargets(List<EntityTargetData> into, in AreaShape shape, int campMask, int typeMask) =>
        EntityManager.Instance.GetEntityListInArea(
            into, shape, _StartData.casterGId, camp, position, forward, campMask, typeMask);

    /// <summary>
    /// The same question for one known entity, needed where a trigger reports gids without
    /// filtering them. A dead entity counts only if it can be attacked in death.
    /// </summary>
    internal bool IsTarget(EntityBase entity, int campMask) =>
        entity.isBorn && entity.canBeFind && (!entity.IsDead || entity.canBeDieAttack)
        && EntityManager.IsTargetCamp(campMask, _StartData.casterGId, camp, entity.gid, entity.camp);

    private void BeginHit(int[] sections, in AOEHitEffectData looks) => SkillProcesser.OnBeginHit(
        _StartData.casterGId, _StartData.skillId, _StartData.skillLv, position, forward,
        sections, looks, null, DamageSourceType.None, 0);

    /// <summary>Runs what follows the end; true if the projectile flies on.</summary>
    private bool FinishByType()
    {
        if (DeathInfo.deathType == BulletDeathType.Bounce) return Bounce();
        if (DeathInfo.deathType == BulletDeathType.AOE && Caster is not null) OpenArea();
        return false;
    }

    private void OpenArea()
    {
        var death = DeathInfo;
        var area = new SkillEventAOE
        {
            shape = death.shape,
            ConfigIds = death.ConfigIds,
            hitTimes = death.aoeTimes,
            hitInteval = death.aoeInterval,
        };
        (area.hitEffect.hasTimeScale, area.hitEffect.timeScale, area.hitEffect.timeScaleDuration) =
            (death.hasTimeScale, death.timeScale, death.timeScaleDuration);
        // The place and direction are copied, so the area stays where the projectile ended. A dead
        // target can't be the trigger, since Target is null then; the caster, checked by
        // FinishByType, takes its place.
        AOEManager.Instance.CreateAOE().OnStart(new AOEStartData
        {
            skillId = _StartData.skillId,
            skillLv = _StartData.skillLv,
            casterGid = _StartData.casterGId,
            casterCamp = camp,
            skillEventAOE = area,
            timeSpace = _StartData.timeSpace,
            fixedLocation = new AOELocation(position, forward),
            aoeEffectId = death.effectId,
            aoeEffectPlayTime = death.aoeEffectPlayTime,
            trigger = Target ?? Caster,
        });
    }

    /// <summary>
    /// True only for a jumping projectile that got a new target; OnFinish then restarts its time
    /// and path. The first projectile returns false even on success, because another one continues
    /// for it.
    /// </summary>
    private bool Bounce()
    {
        if (DeathInfo.bounceTimes < 1 || (IsBounce && !HitTargetOfJump())) return false;
        // The landing has already hit by now, so the last jump does damage too: with bounceTimes 3
        // the counter runs 1, 2, 3, and the third landing hits and stops here. The caster is
        // checked again because that hit may have removed it.
        if (_StartData.bounceCounter >= DeathInfo.bounceTimes || Caster is null) return false;
        // Without a hit there is no target to jump from.
        if (!IsBounce && _TargetHistory.Count == 0) return false;
        if (FindBounceTarget() is not { } next) return false;
        if (IsBounce)
        {
            _StartData.bounceCounter++;
            TargetGid = next.gid;
            return true;
        }
        StartJumping(next);
        return false;
    }

    /// <summary>
    /// Damages the target the jump was aimed at, without a collision test. A target that died or
    /// left during the jump gives false, which ends the chain. The count is raised first, so the
    /// search for the next target already includes this landing.
    /// </summary>
    private bool HitTargetOfJump()
    {
        if (Target is not { } target || Caster is null) return false;
        _BounceCounts[target.gid] = _BounceCounts.GetValueOrDefault(target.gid) + 1;
        BeginHit(DeathInfo.ConfigIds, BulletInfo.effectEventCollide.hitEffectData);
        SkillProcesser.OnHit(new EntityTargetData(
            target, position.DirOnXZ(target.position), position.DistanceOnXZ(target.position)));
        SkillProcesser.OnEndHit();
        return true;
    }

    /// <summary>Starts another projectile for the jumps, which flies through walls to its target.</summary>
    private void StartJumping(EntityBase next)
    {
        // The plain BulletEventCollideBase makes BulletCollideBase.Create return null, so nothing
        // is hit on the way. The hits take their sections from deathInfo, and only their looks
        // from the collision record.
        var info = new BulletInfo
        {
            lifetime = DeathInfo.bounceDuration,
            throughWall = true,
            bulletEventEffect = BulletInfo.bulletEventEffect,
            effectEventCollide = new BulletEventCollideBase { hitEffectData = BulletInfo.effectEventCollide.hitEffectData },
            effectPathType = EFFECT_PATH_TYPE.Trace,
            effectEventTrajectory = new BulletEventTrajectoryTrace
            {
                power = 1,
                refRange = DeathInfo.bounceRefRange,
                pointId = DeathInfo.bouncePointId,
            },
            deathInfo = DeathInfo,
        };
        var jumping = BulletManager.Instance.CreateEffect();
        jumping.OnStart(_StartData with
        {
            info = info,
            bounceCounter = 1,
            rollAngle = 0,
            target = next,
            location = new BulletLocation(position, position.DirOnXZ(next.position, forward)),
        });
        // The copy already contains the new target, since FindBounceTarget marked it. It must be a
        // copy, because this projectile clears its own list when it ends.
        jumping._TargetHistory.AddRange(_TargetHistory);
    }

    /// <summary>
    /// The nearest target that wasn't reached yet; if there is none, the nearest one except the present target.
    /// </summary>
    private EntityBase? FindBounceTarget()
    {
        Found.Clear();
        FindTargets(Found, DeathInfo.shape, DeathInfo.campMask, Constants.AttackableEntityTypeMask);
        Found.Sort();
        foreach (var (entity, _, _) in Found)
            if (!_TargetHistory.Contains(entity.gid) && MayJumpTo(entity)) return Marked(entity);
        if (!IsBounce || Found.Count == 0) return null;
        // A new round begins when no unreached target is left. With only A and B in reach, the
        // jumps alternate: at B the list is emptied, A is chosen and marked, and from A the search
        // finds B unreached again.
        _TargetHistory.Clear();
        foreach (var (entity, _, _) in Found)
            if (entity.gid != TargetGid && MayJumpTo(entity)) return Marked(entity);
        return null;
    }

    private EntityBase Marked(EntityBase entity)
    {
        _TargetHistory.Add(entity.gid);
        return entity;
    }

    /// <summary>Whether the limit of jumps to this type of entity allows another one.</summary>
    private bool MayJumpTo(EntityBase entity)
    {
        var limit = DeathInfo.bounceLimit;
        if (!limit.useLimit) return true;
        // A negative number means no limit, as for types not listed here. 0 forbids jumps to the
        // type, and 1 allows one landing on each entity, since the count must stay below the
        // number.
        var most = entity.entityType switch
        {
            EntityType.Role or EntityType.Player or EntityType.PlayerMirror or EntityType.RoleMirror => limit.freqPlayer,
            EntityType.Robot when FightHelper.IsPet(entity) => limit.freqPet,
            EntityType.Robot when FightHelper.IsRobot(entity) => limit.freqRobot,
            EntityType.Monster => entity.power switch
            {
                EntityPowerMask.General => limit.freqMonsterGeneral,
                EntityPowerMask.Elite => limit.freqMonsterElite,
                EntityPowerMask.Boss => limit.freqMonsterBoss,
                EntityPowerMask.Hero => limit.freqMonsterHero,
                _ => -1,
            },
            _ => -1,
        };
        return most < 0 || _BounceCounts.GetValueOrDefault(entity.gid) < most;
    }
}
