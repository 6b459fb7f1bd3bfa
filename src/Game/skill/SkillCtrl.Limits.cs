/*
 * Keeps the ids of projectiles and scene buffs that have a limit id, in the order they were added,
 * so the first match is the oldest and makes room for a new one. OnUpdate prunes the projectile
 * list, while the scene buff list is pruned only when another limited one is added. Since ids are
 * stored and not objects, the object is looked up again before use, and what has ended is skipped.
 * OnDispose ends whatever is still listed.
 */
namespace MORV.EntityExt;

/// <summary>Projectiles and scene buffs whose number at a time is limited.</summary>
public sealed partial class SkillCtrl
{
    private readonly List<SkillBulletData> _LimitBullets = [];
    private readonly List<long> _LimitSceneBuff = [];

    /// <summary>If there are too many projectiles with the same limit id, the oldest one ends.</summary>
    internal void AddLimitBullet(int limitId, int limitCount, long bulletGId)
    {
        if (limitId <= 0) return;
        var alike = _LimitBullets.FindAll(flying => flying.LimitId == limitId);
        // Without a positive count nothing is ended, but the projectile is still listed, so
        // Backtrace and EndLimited reach it. With a count of 3 and three alike, the first ends and
        // three remain after the add.
        if (limitCount > 0 && alike.Count >= limitCount)
        {
            _LimitBullets.Remove(alike[0]);
            Finish(alike[0].BulletGId);
        }
        _LimitBullets.Add(new SkillBulletData(limitId, limitCount, bulletGId));
    }

    /// <summary>Calls back the flying projectiles with the event's limit id.</summary>
    internal void Backtrace(SkillEventBulletBacktrace order)
    {
        foreach (var flying in Walk.Over(_LimitBullets))
        {
            if (flying.LimitId != order.limitId
                || BulletManager.Instance.GetUpdateEffect(flying.BulletGId) is not { IsFinished: false } bullet) continue;
            switch (order.backtraceType)
            {
                case BulletBacktraceType.OwnReturnTime: bullet.Backtrack(); break;
                case BulletBacktraceType.RemainingTime: bullet.BacktraceBySurplus(); break;
                case BulletBacktraceType.FixedTime: bullet.Backtrack(order.fixedBackTime); break;
                case BulletBacktraceType.MinSpeed: bullet.BacktraceByMinSpeed(order.minSpeed); break;
            }
        }
    }

    internal void AddLimitSceneBuff(int limitId, int limitCount, long sceneBuffGId)
    {
        // Unlike a projectile, an area without a positive count isn't listed, so EndLimited
        // doesn't kill it.
        if (limitId <= 0 || limitCount <= 0) return;
        // Must come first: dead areas would count towards the limit, and the lookups below rely on
        // a non-null result.
        _LimitSceneBuff.RemoveAll(static gid => AreaOf(gid) is null);
        var alike = _LimitSceneBuff.FindAll(gid => AreaOf(gid)!.LimitId == limitId);
        if (alike.Count >= limitCount)
        {
            _LimitSceneBuff.Remove(alike[0]);
            AreaOf(alike[0])!.Kill();
        }
        _LimitSceneBuff.Add(sceneBuffGId);
    }

    private static EntitySceneBuff? AreaOf(long gid) =>
        EntityManager.Instance.GetUpdateEntity(gid) is EntitySceneBuff { IsDead: false } area ? area : null;

    private static void Finish(long gid)
    {
        if (BulletManager.Instance.GetUpdateEffect(gid) is { IsFinished: false } bullet) bullet.OnFinish();
    }

    private void UpdateBullet()
    {
        // Backwards, so that a removal shifts only entries already checked.
        for (var i = _LimitBullets.Count - 1; i >= 0; i--)
        {
            var bullet = BulletManager.Instance.GetUpdateEffect(_LimitBullets[i].BulletGId);
            if (bullet is not { IsFinished: false }) _LimitBullets.RemoveAt(i);
        }
    }

    private void EndLimited()
    {
        foreach (var flying in Walk.Over(_LimitBullets)) Finish(flying.BulletGId);
        _LimitBullets.Clear();
        foreach (var gid in Walk.Over(_LimitSceneBuff)) AreaOf(gid)?.Kill();
        _LimitSceneBuff.Clear();
    }

    private readonly record struct SkillBulletData(int LimitId, int LimitCount, long BulletGId);
}
