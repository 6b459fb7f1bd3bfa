namespace MORV.EntityExt;

/// <summary>The part that flashes, slows time and starts effects.</summary>
public static partial class VisionProcesser
{
    public const int EFFECT_TAOTAI_ID = 30021;
    public const float EFFECT_TAOTAI_PLAY_TIME = 2;

    private const int EFFECT_SUCK_ID = 30003;
    private const int EFFECT_SUCK_HIT_ID = 30004;
    private const float EFFECT_SUCK_PLAY_TIME_MIN = 0.5f;
    private const float EFFECT_SUCK_PLAY_TIME_MAX = 1;
    private const float SuckHitSeconds = 1.5f;
    private const float FLASH_FADE_TIME = 0.25f;

    /// <summary>When armor breaks for the first time, time almost stops.</summary>
    private const float BreakTimeScale = 0.05f;
    private const float BreakSeconds = 0.466f;

    private const int GuidedMonster = 30024;
    private const int GuidedScene = 20280304;

    private static readonly bool resets = GameReset.Join(static () => DamageEffectCreater = null);

    private static DamageEffectPolicy CurrentDamageEffectPolicy = DamageEffectPolicy.Recycle;

    /// <summary>Null before the first fight.</summary>
    private static IDamageEffect? DamageEffectCreater;

    public static void Initialize() => DamageEffectCreater ??= DamageEffectFactory.Get(CurrentDamageEffectPolicy);

    public static void Uninitialize() => DamageEffectCreater?.Dispose();

    public static DamageEffectPolicy GetDamageEffectPolicy() => CurrentDamageEffectPolicy;

    public static void ChangeDamageEffectPolicy(DamageEffectPolicy policy)
    {
        if (policy == CurrentDamageEffectPolicy) return;
        CurrentDamageEffectPolicy = policy;
        if (DamageEffectCreater is null) return;
        DamageEffectCreater.Dispose();
        DamageEffectCreater = DamageEffectFactory.Get(policy);
    }

    /// <summary>Shows the effects of a hit before its result is known.</summary>
    public static void HitEffect(ComputeContext context, DamageResult damage)
    {
        var (atk, def) = (context.Attacker, damage.Target);
        if (damage.FirstBreakArmor && FightHudCondition.TimeScale(def)) SlowForBrokenArmor(atk, def);
        else if (context.HitEffect is { hasTimeScale: true } hit)
            Slow(atk, def, hit.timeScale, hit.timeScaleDuration, isForced: false);
        def.SetMatFlash(AvatarFlashMainType.Hit, context.SkillBase.Element, FLASH_FADE_TIME, autoRecover: true);
        if (ScenesManager.Instance.IsSelfPopDam(atk, def) && !def.hideHitEffect)
            DamageEffectCreater?.Hit(atk, def, context.HitEffect);
        if (damage.FirstBreakArmor && FightHudCondition.BreakArmor(def)) DamageEffectCreater?.BreakArmor(atk, def);
    }

    /// <summary>An effect flies from the target to the attacker that gains HP.</summary>
    public static void SuckEffect(EntityBase atk, EntityBase? def, int suck)
    {
        PopHpDam(atk, def, suck, FIGHT_HUD_TYPE.XI_XUE, atk, null, HUD_UPDATE_CONFIG_CONTENT.NONE);
        if (def is null || !atk.IsRegistered) return;
        var seconds = RandomSource.Range(EFFECT_SUCK_PLAY_TIME_MIN, EFFECT_SUCK_PLAY_TIME_MAX);
        DefaultDamageEffect.Start(DefaultDamageEffect.On(def, EFFECT_SUCK_ID, seconds)).AddComp<MonoSuckEffectTrajectory>(atk);
        EffectManager.Instance.CreateDelayEffect(DefaultDamageEffect.With(atk, EFFECT_SUCK_HIT_ID, SuckHitSeconds), seconds);
    }

    public static void TaoTaiEffect(EntityBase? atk, EntityBase def) => DamageEffectCreater?.TaoTai(atk, def);

    /// <summary>Tells the tutorial that the armor of a certain monster broke.</summary>
    public static void GuideBreakArmor(int configId)
    {
        if (configId == GuidedMonster && ScenesManager.Instance.currentScene?.sceneId == GuidedScene)
        {
            CoreDispatcher.DispatchToLua(CoreEvent.C2L_GUIDE_START_BREAK_ARMOR,
                CoreEvent.C2L_GUIDE_START_BREAK_ARMOR + ",break_armor");
        }
    }

    /// <summary>
    /// A boss that loses its armor slows the whole game. For other targets, and in fights that the server runs, only
    /// attacker and target slow down.
    /// </summary>
    private static void SlowForBrokenArmor(EntityBase atk, EntityBase def)
    {
        if (FightHelper.IsNeedSync() || def is not { entityType: EntityType.Monster, power: EntityPowerMask.Boss })
        {
            Slow(atk, def, BreakTimeScale, BreakSeconds, isForced: true);
            return;
        }
        // The player may have paused the fight in the frame of the hit, and projectiles still hit during a showcase.
        if (!ScenesManager.IsStandingStill)
            CTimerManager.Instance.SetTimeScale(BreakTimeScale, BreakSeconds, scaledTick: false, isForce: true);
        GuideBreakArmor(def.entityData.configId);
    }

    private static void Slow(EntityBase atk, EntityBase def, float scale, float seconds, bool isForced)
    {
        atk.SetTimeSacle(scale, seconds, isLock: isForced, isForce: isForced);
        def.SetTimeSacle(scale, seconds, isLock: isForced, isForce: isForced);
    }
}
