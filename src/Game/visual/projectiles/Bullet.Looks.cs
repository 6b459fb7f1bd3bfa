/*
 * Ties a projectile's two effects to its life. OnStart calls StartRunningEffect, which keeps the
 * effect's gid; Dispose calls StartEndEffect, which uses that gid to remove the effect and may
 * then show another.
 */
namespace MORV.EntityExt;

/// <summary>A projectile has no model: an effect flies with it, and another one may stay where it ended.</summary>
public sealed partial class Bullet
{
    private void StartRunningEffect()
    {
        var stage = BulletInfo.bulletEventEffect.runningEffect;
        if (stage.effectId < 1) return;
        var effect = EffectManager.Instance.CreateEffect();
        _RunningEffectGid = effect.gid;
        // With this playTime the effect practically never ends by itself, so StartEndEffect has to
        // remove it.
        effect.OnStart(new EffectStartData
        {
            effectId = stage.effectId,
            casterGid = _StartData.casterGId,
            playTime = float.MaxValue,
            isFollowEffectPoint = true,
            followRotation = true,
            isScale = stage.isScale,
            localScale = stage.localScale,
            timeSpace = pace.Living,
        }, body);
    }

    /// <summary>
    /// Dispose must call this before it resets the pace, which the end effect still needs.
    /// </summary>
    private void StartEndEffect()
    {
        // Stands before the checks below, so the running effect goes even if no end effect
        // follows.
        EffectManager.Instance.GetUpdateEffect(_RunningEffectGid)?.OnDispose();
        _RunningEffectGid = 0;
        var (looks, stage) = (BulletInfo.bulletEventEffect, BulletInfo.bulletEventEffect.endEffect);
        if (!looks.useEndEffect || stage.effectId < 1) return;
        EffectManager.Instance.CreateEffect().OnStart(new EffectStartData
        {
            effectId = stage.effectId,
            playTime = stage.duration,
            isScale = stage.isScale,
            localScale = stage.localScale,
            initPoint = position,
            initDir = Vector3.UnitZ,
            timeSpace = pace.Living,
        });
    }
}
