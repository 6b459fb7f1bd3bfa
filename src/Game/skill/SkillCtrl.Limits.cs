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
        if (limitCount > 0)
        {
            var oldest = -1;
            var count = 0;
            for (var i = 0; i < _LimitBullets.Count; i++)
            {
                if (_LimitBullets[i].LimitId != limitId) continue;
                if (oldest < 0) oldest = i;
                count++;
            }
            if (count >= limitCount)
            {
                var gid = _LimitBullets[oldest].BulletGId;
                _LimitBullets.RemoveAt(oldest);
                Finish(gid);
            }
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
        if (limitId <= 0 || limitCount <= 0) return;
        _LimitSceneBuff.RemoveAll(static gid => AreaOf(gid) is null);
        long oldest = 0;
        var count = 0;
        foreach (var gid in _LimitSceneBuff)
        {
            if (AreaOf(gid)!.LimitId != limitId) continue;
            if (count++ == 0) oldest = gid;
        }
        if (count >= limitCount)
        {
            _LimitSceneBuff.Remove(oldest);
            AreaOf(oldest)!.Kill();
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
