/*
 * Looks for targets while a projectile flies, in one of two ways chosen by the type of its record.
 * Bullet.OnStart creates the collider last, and each update runs it before the movement. Both
 * kinds collect EntityTargetData and pass it to Bullet.OnCollision, which decides who is really
 * hit. The area search has its own interval and may end the projectile; the box reports in every
 * update and must be closed at the end.
 */
namespace MORV.EntityExt;

/// <summary>Finds the targets that a projectile touches.</summary>
internal abstract class BulletCollideBase
{
    /// <summary>Null for a projectile that hits nothing during its flight.</summary>
    public static BulletCollideBase? Create(Bullet bullet, BulletEventCollideBase record) => record switch
    {
        BulletEventCollideAOE area => new EffectCollideAOE(bullet, area),
        BulletEventCollidePhysics box => new EffectCollidePhysics(bullet, box),
        _ => null,
    };

    /// <summary>
    /// The time is the projectile's own, already converted by its pace. A call may end the
    /// projectile, so the caller has to check IsRunning afterwards.
    /// </summary>
    public abstract void OnUpdate(float deltaTime);

    public virtual void OnDispose() { }
}

/// <summary>Searches a shape around the projectile at intervals.</summary>
internal sealed class EffectCollideAOE : BulletCollideBase
{
    private static readonly List<EntityTargetData> Found = [];

    private readonly Bullet bullet;
    private readonly BulletEventCollideAOE record;
    private float sinceTest;
    /// <summary>
    /// Counts tests that found somebody, not targets: three targets found at once add 1.
    /// </summary>
    private int hits;

    public EffectCollideAOE(Bullet bullet, BulletEventCollideAOE record)
    {
        (this.bullet, this.record) = (bullet, record);
        // With an interval of 0 this already tests at the starting point, so the projectile must
        // be placed and running before the collider is created. With a longer interval it does
        // nothing.
        OnUpdate(0);
    }

    /// <summary>
    /// The number of hits after which the projectile ends; 0 for no limit. An attribute of the caster may add to it.
    /// </summary>
    private int CollideCount
    {
        get
        {
            // Evaluated at each test, so a change of the caster's attribute counts during the
            // flight. A count of 3 and an attribute of 2 give 5; without a living caster, a skill
            // or a fulfilled condition it stays 3.
            if (record.addCountId <= 0 || bullet.Caster is not { IsDead: false } caster || bullet.CasterSkill is not { } skill
                || !record.addCondType.EvalType(caster, skill.skillCfg)) return record.count;
            if (caster.TryGetAttrValue(record.addCountId, skill.skillId, out var more)) return record.count + more;
            GameLogManager.Instance.LogError(GameLogDefine.Default,
                $"[技能-{skill.skillId}] 子弹碰撞次数加成属性ID: {record.addCountId} 不存在!!!");
            return record.count;
        }
    }

    public override void OnUpdate(float deltaTime)
    {
        sinceTest += deltaTime;
        if (sinceTest < record.interval) return;
        // The surplus is dropped: at an interval of 0.1 and steps of 0.03, a test runs at every
        // fourth step.
        sinceTest = 0;
        // Checked before the search, so with a limit of 2 the second successful test still hits,
        // and the projectile ends when the next test is due.
        if (CollideCount is not 0 and var most && hits >= most)
        {
            bullet.OnFinish();
            return;
        }
        if (bullet.Caster is not { } caster || FightHelper.CheckNonFightEntity(caster)) return;
        Found.Clear();
        // The type mask -1 has all bits set, so only the camp and the shape narrow the search.
        if (!bullet.FindTargets(Found, record.shape, record.campType, -1)) return;
        hits++;
        bullet.OnCollision(Found);
    }
}

/// <summary>Hits the targets in a box that moves with the projectile.</summary>
internal sealed class EffectCollidePhysics : BulletCollideBase
{
    private static readonly List<EntityTargetData> Found = [];

    private readonly Bullet bullet;
    private readonly BulletEventCollidePhysics record;
    private readonly BulletCollideTrigger trigger;

    public EffectCollidePhysics(Bullet bullet, BulletEventCollidePhysics record)
    {
        (this.bullet, this.record) = (bullet, record);
        // The trigger sits on the projectile's body and is reused if the body already has one, so
        // Open has to set it up for this flight.
        trigger = bullet.Body.GetOrAdd<BulletCollideTrigger>();
        trigger.Open(bullet, record.size, record.center);
    }

    public override void OnUpdate(float deltaTime)
    {
        Found.Clear();
        foreach (var gid in trigger.Inside)
        {
            // The trigger knows only gids, so entities that have left, or aren't valid targets,
            // are sorted out here. Repeated contact is limited by the timer in OnCollision.
            if (EntityManager.Instance.GetUpdateEntity(gid) is not { } entity
                || !bullet.IsTarget(entity, record.campType)) continue;
            Found.Add(new EntityTargetData(entity, bullet.position.DirOnXZ(entity.position, -bullet.forward),
                bullet.position.DistanceOnXZ(entity.position)));
        }
        bullet.OnCollision(Found);
    }

    /// <summary>
    /// The component stays on the body, so it has to be closed when the flight ends.
    /// </summary>
    public override void OnDispose() => trigger.Close();
}
