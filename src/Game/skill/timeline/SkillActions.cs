/*
 * Carries out one timeline event per call. Do picks a branch by the class of the node and either
 * forwards the event's values to the skill, its controller or a manager, or calls one of the Do
 * methods of this class. DoEffect and DoWarning both go through StartEffect, which settles place
 * and direction, and then register the result with the skill. The class keeps no state: what has
 * to outlive the call is stored in the skill, and the outcome of a condition in the progress.
 */
namespace MORV.EntityExt;

/// <summary>The effects of all events in a timeline.</summary>
public static partial class SkillActions
{
    /// <summary>
    /// The reach given to ProbeGround, for warnings here and for leaps in DoMove. If the probe
    /// finds nothing, both keep the height they had.
    /// </summary>
    private const float GroundBelow = 100;
    /// <summary>
    /// One bit per entity type, at the place of its enum value: a type numbered 3 would add 1
    /// &lt;&lt; 3 = 8. DoShake tests it when an event names no camps.
    /// </summary>
    private const int ShakingTypes = 1 << (int)EntityType.Role | 1 << (int)EntityType.Monster | 1 << (int)EntityType.Pet;

    /// <summary>
    /// The class of the node decides, not its eventType field.
    /// </summary>
    public static void Do(SkillProgress progress, Skill skill, SkillEventBase node)
    {
        var caster = skill.caster;
        switch (node)
        {
            case SkillLogicCombo combo: skill.SetLogicCombo(combo); break;
            case SkillLogicState state: skill.SetLogicState(state); break;
            case SkillEventAction action: caster.SetAnimatorState(action.actionType); break;
            case SkillEventEffect effect: DoEffect(skill, effect); break;
            case SkillEventSound sound: FightSoundManager.Instance.UseSkill(caster, sound); break;
            case SkillEventAOE area: DoAOE(skill, area); break;
            case SkillEventBullet bullet: DoBullet(skill, bullet); break;
            case SkillEventMove move: DoMove(skill, move); break;
            case SkillEventSummon summon: DoSummon(skill, summon); break;
            case SkillEventSceneBuff area: DoSceneBuff(skill, area); break;
            case SkillEventShake shake: DoShake(caster, shake); break;
            // The first match wins, so the reset stands before the general camera case; it ignores
            // the event's mode and arguments.
            case SkillEventCamera { cameraReset: true }: skill.ctrl.ResetCamera(); break;
            case SkillEventCamera camera: skill.ctrl.SetCamera(camera.cameraMode, camera.cameraArgs); break;
            case SkillEventScreenFx flash: DoSceneFx(flash); break;
            case SkillEventRoleFx look: skill.ctrl.SetModelHide(look.hide); break;
            case SkillEventWarning warning: DoWarning(skill, warning); break;
            case SkillEventTimeScale slow:
                CTimerManager.Instance.SetTimeScale(slow.timeScale, slow.timeScaleDuration, false, false);
                break;
            case SkillEventState state: DoState(skill.ctrl, state); break;
            case SkillEventCollision collision: skill.ctrl.SetIgnoreCollision(collision.ignoreCollision, force: true); break;
            case SkillEventBulletEmitter emitter: DoBulletEmitter(skill, emitter); break;
            case SkillEventSubstitute { actionType: Skill_Substitute_Action_Type.Mark }: skill.ctrl.MarkSubstitute(); break;
            case SkillEventSubstitute { actionType: Skill_Substitute_Action_Type.Return } home:
                skill.ctrl.GotoSubstitute(home.homingTime, home.homingPower);
                break;
            case SkillEventBulletBacktrace order: skill.ctrl.Backtrace(order); break;
            case SkillEventBuff buff: DoBuffer(skill, buff); break;
            // A missing condition counts as met. The result matters only through the progress,
            // which the children depend on.
            case SkillEventCondition condition:
                progress.CanExecuteChildren = condition._condition?.Eval(skill.ctrl) ?? true;
                break;
            // Nothing to do here. A substitute event gets this far only if its action is neither
            // Mark nor Return.
            case SkillEventRotate or SkillEventSearch or SkillEventSubstitute: break;
            // A new class of events needs a case above, even an empty one, or running it throws.
            default: throw new NotSupportedException($"A skill has an event that does nothing: {node.GetType().Name}.");
        }
    }

    private static void DoState(SkillCtrl ctrl, SkillEventState state)
    {
        ctrl.SetFightState(state.isInvincible, state.isSuperArmor);
        // Last, since a script that hears of the caster's stop may end the cast, and with it all of these states.
        ctrl.SetMotionState(state.isMoveSilence, state.isRotateSilence);
    }

    private static void DoEffect(Skill skill, SkillEventEffect node)
    {
        var caster = skill.caster;
        // The caster's scale applies in either case: with a caster at 1.5, an event scale of 2
        // gives 3, and an event without a scale gives 1.5.
        var effect = StartEffect(skill, node.posType, node.dirType, new EffectStartData
        {
            effectId = node.effectId,
            playTime = node.playTime,
            effectPoint = node.effectPoint,
            isFollowEffectPoint = node.isFollowEffectPoint,
            isScale = true,
            localScale = node.isScale ? node.localScale * caster.localScale : caster.localScale,
            relativeAngle = node.relativeAngle,
            relativePoint = node.relativePoint,
            timeSpace = caster.GetTimeSpace(),
        });
        if (node.canBreak) skill.AddCanBreakEffect(effect.gid);
    }

    private static void DoWarning(Skill skill, SkillEventWarning node)
    {
        // The play time is unlimited, so the effect doesn't run out by itself. A duration of 2
        // seconds gives a time scale of 0.5, which stretches the one-second effect to 2; a
        // duration of 0 or less gives 0 and avoids the division.
        var effect = StartEffect(skill, node.posType, node.dirType, new EffectStartData
        {
            effectId = node.effectId,
            playTime = float.MaxValue,
            effectPoint = node.effectPoint,
            isFollowEffectPoint = node.bind,
            isScale = node.isScale,
            localScale = node.localSacle,
            relativeAngle = node.angle,
            relativePoint = node.initPos,
            // Effects for warnings are made to last one second.
            timeScale = node.duration > 0 ? 1 / node.duration : 0,
        }, isOnGround: true);
        var target = skill.ctrl.Target;
        var data = new WarningData(target.SGId, target.TGId, skill.skillId, skill.comboIndex, node);
        skill.AddWarning(WarningManager.Create(data, effect));
    }

    /// <summary>Starts an effect at the point that the event names, or at the caster if the cast has no such point.</summary>
    private static Effect StartEffect(
        Skill skill, SKILL_POS_TYPE posType, SKILL_DIR_TYPE2 dirType, EffectStartData data, bool isOnGround = false)
    {
        var target = skill.ctrl.Target;
        // Despite its name, this is the entity that the effect belongs to, which may be the
        // target. Positions that are mere places give 0.
        data.casterGid = posType switch
        {
            SKILL_POS_TYPE.Caster => skill.caster.gid,
            SKILL_POS_TYPE.Target => target.TGId,
            _ => 0,
        };
        // Without an entity there is nothing to follow, so an effect at TargetInitialPos stays put
        // even if its event asks to follow.
        data.isFollowEffectPoint &= data.casterGid != 0;
        var point = target.GetPoint(posType) ?? skill.caster.position;
        // Only warnings ask for the ground. Other effects skip the probe and may start in the air.
        data.initPoint = isOnGround && MotionProxy.Default.ProbeGround(point, GroundBelow, out var ground) ? ground : point;
        // The direction has its own fallback, so it can come from the caster while the point comes
        // from the target, or the reverse.
        data.initDir = target.GetDir(dirType) ?? skill.caster.forward;
        var effect = EffectManager.Instance.CreateEffect();
        effect.OnStart(data);
        return effect;
    }

    private static void DoSummon(Skill skill, SkillEventSummon node)
    {
        if (skill.caster.IsLocal) skill.caster.Summon(skill.skillId, skill.skillLv, node.summonPos);
    }

    private static void DoShake(EntityBase caster, SkillEventShake node)
    {
        if (EntityManager.Instance.EntityRole is not { } role) return;
        // With no mask only the caster's type counts. Otherwise the mask is tested against the
        // camps of the caster and the player's role.
        var isFelt = node.campMask == 0 ? EntityManager.IsTargetEntityType(ShakingTypes, caster.entityType)
            : EntityManager.IsTargetCamp(node.campMask, caster.gid, caster.camp, role.gid, role.camp);
        if (!isFelt) return;
        Vector3? direction = node.shakeType switch
        {
            SKILL_SHAKE_TYPE.Horizontal => CommonConfigs.ShakeH,
            SKILL_SHAKE_TYPE.Vertical => CommonConfigs.ShakeV,
            _ => null,
        };
        // A shake type other than the two above leaves the direction null, and the camera stays
        // still.
        if (direction is { } way)
            CameraSmoothManager.GetInstance()?.SetCameraShake(way * node.shakePower, node.shakeTime, node.shakeFreq);
    }

    private static void DoSceneFx(SkillEventScreenFx node) => SceneEffectManager.Instance.BlackOut(
        new Color(node.sceneColor.X, node.sceneColor.Y, node.sceneColor.Z, node.sceneColor.W),
        node.sceneTime, node.frequency, Color.White);

    /// <summary>Gives buffs to the caster, or removes them.</summary>
    private static void DoBuffer(Skill skill, SkillEventBuff node)
    {
        var caster = skill.caster;
        if (!caster.IsLocal) return;
        switch (node.actionType)
        {
            // None adds buffs just as Mark does, but only Mark remembers them, for a later
            // ClearMark. An unknown buffConfId yields an empty list and changes nothing.
            case SkillBuffActionType.None or SkillBuffActionType.Mark:
                foreach (var buff in skill.skillCfg.GetBuffer(node.buffConfId) ?? [])
                {
                    var duration = skill.IsSwitch ? int.MaxValue : -1;
                    var added = BufferProcesser.AddBuffer(caster, skill.skillCfg, caster, buff.BufferId, duration);
                    // AddBuffer may return null, and such a result must not enter the list of
                    // marks.
                    if (added is not null && node.actionType == SkillBuffActionType.Mark) skill.MarkBuffers.Add(added);
                }
                break;
            // Works from the configured ids, so it needs no earlier Mark.
            case SkillBuffActionType.Clear:
                foreach (var buff in skill.skillCfg.GetBuffer(node.buffConfId) ?? [])
                    caster.RemoveBuffByConfigId(buff.BufferId, caster.gid);
                break;
            case SkillBuffActionType.ClearMark: skill.RemoveMarkBuffers(); break;
        }
    }
}
