using System.Globalization;

namespace MORV.EntityExt;

/// <summary>
/// Requests actions from a model's animation graph, tracks which action it plays, and knows whether a hit keeps the entity from
/// acting. Requests that come before the model has loaded are applied afterwards.
/// </summary>
public sealed class AnimatorCtrl : EntityCtrlBase
{
    private const int Idle = (int)EntityAnimationTransitionValue.Idle;
    private const int Taken = -1;
    private const int StrongHit = 6;
    private const int BowingHit = 3;

    private int _CurrAnimState;
    private float _KeepTime;
    private float _Speed = 1;
    private float _StiffTimer;
    private int _RiseType = (int)EntityAnimatorRiseType.None;
    private bool _IsRecovery;

    /// <summary>The state that was seen last, and whether a story hides it.</summary>
    private AnimatorState shown;
    private bool isInterrupted;

    public Animator? Animator { get; private set; }

    /// <summary>The last action that was requested or observed.</summary>
    public int CurrentState => _CurrAnimState;

    /// <summary>Whether the model shows a walk, or will once it has loaded.</summary>
    public bool IsWalking { get; private set; }

    /// <summary>Whether a hit or a kept pose prevents the entity from moving and acting.</summary>
    public bool IsStiff => _StiffTimer > 0 || _KeepTime > 0;

    public int RiseType
    {
        get => _RiseType;
        set
        {
            if (value < 0 || value == _RiseType) return;
            _RiseType = value;
            Animator?.Set(EntityAnimatorParameter.RiseType, value);
        }
    }

    /// <summary>Whether the entity is recovering from a hit.</summary>
    public bool IsRecovery
    {
        get => _IsRecovery;
        set
        {
            if (value == _IsRecovery) return;
            _IsRecovery = value;
            Animator?.Set(EntityAnimatorParameter.IsReverting, value);
        }
    }

    public override void OnReset()
    {
        (_StiffTimer, _RiseType, _KeepTime, _Speed) = (0, (int)EntityAnimatorRiseType.None, 0, 1);
        (_CurrAnimState, _IsRecovery, IsWalking) = (Idle, false, false);
        if (Entity.GetTimeSpace() is not { } time) return;
        // This method may run twice without `OnDispose` in between, and a second subscription must not remain.
        time.TimeScaleChange -= OnTimeScaleChange;
        time.TimeScaleChange += OnTimeScaleChange;
    }

    public override void OnDispose()
    {
        _CurrAnimState = Idle;
        if (Animator.Exists())
        {
            Animator.Speed = 1;
            Animator.Set(EntityAnimatorParameter.Action, Idle);
            Animator.Set(EntityAnimatorParameter.Move, 0f);
        }
        Animator = null;
    }

    public override void OnUpdate(float deltaTime)
    {
        if (!Animator.Exists()) return;
        if (!Animator.Object.ActiveInScene)
        {
            isInterrupted |= !EntityManager.Instance.EntityTransformParent.Active;
            return;
        }
        if (isInterrupted) Resume(Animator);
        var isBlending = Animator.IsBlending();
        var (current, next) = (Animator.CurrentState(), Animator.NextState());
        NoteAction(Animator, isBlending ? next : current, isBlending);
        // A listener may have removed the entity.
        if (Animator is null) return;
        if (_RiseType == (int)EntityAnimatorRiseType.Ground && _StiffTimer >= 0 && (_StiffTimer -= deltaTime) < 0)
        {
            Entity.CharactorState = CharactorStateType.Stand;
            Animator.Set(EntityAnimatorParameter.HitState, (int)CharactorStateType.Stand);
            IsRecovery = true;
        }
        else if (_IsRecovery && !isBlending)
        {
            IsRecovery = IsHHRState(current) || IsHHRState(next);
        }
    }

    /// <summary>
    /// Takes over the animator of a new model in the entity's present state. For the present animator nothing changes.
    /// </summary>
    public void InitAnimator(Animator? animator)
    {
        if (animator == Animator) return;
        (Animator, shown) = (animator, default);
        if (animator is null) return;
        animator.Enabled = true;
        animator.RestsUnseen = ScenesManager.Instance.IsInCity;
        // Models may be in any state from their last use, and may be replaced while the entity moves.
        animator.Set(EntityAnimatorParameter.Move, IsWalking ? 1f : 0f);
        animator.Set(EntityAnimatorParameter.Ride, 0f);
        animator.Set(EntityAnimatorParameter.HitState, (int)Entity.CharactorState);
        animator.Set(EntityAnimatorParameter.HitStrength, 0);
        animator.Set(EntityAnimatorParameter.KeepTime, _KeepTime);
        animator.Set(EntityAnimatorParameter.IsReverting, _IsRecovery);
        animator.Set(EntityAnimatorParameter.RiseType, _RiseType);
        animator.Set(EntityAnimatorParameter.Action, _CurrAnimState > Idle ? _CurrAnimState : Taken);
        // At once and without a blend: a monster that rises out of the ground must not stand on it in its first picture.
        if (animator.Play(EntityAnimatorConfig.GetState(_CurrAnimState)) || animator.Play(EntityAnimatorConfig.GetState(Idle)))
            animator.Evaluate(0);
        SetReadSpeed();
    }

    public void SetState(int action)
    {
        var before = _CurrAnimState;
        _CurrAnimState = action;
        if (Animator is not { } animator) return;
        // A run that the model has already begun doesn't answer this request.
        if (action > Idle && animator.IsBlending()) shown = animator.NextState();
        animator.Set(EntityAnimatorParameter.Action, action);
        // Last, since a listener may request the next action.
        OnChangeState(before, action);
    }

    /// <summary>Starting to move ends the present action.</summary>
    public void SetMoveState(bool isMove)
    {
        IsWalking = isMove;
        if (Animator is null) return;
        if (isMove && _CurrAnimState != Idle) SetState(Idle);
        // A listener to the action's end may have removed the entity.
        Animator?.Set(EntityAnimatorParameter.Move, isMove ? 1f : 0f);
    }

    public void SetRideState(bool isRide) => Animator?.Set(EntityAnimatorParameter.Ride, isRide ? 1f : 0f);

    /// <summary>Keeps a pose until a value of 0 or less is set.</summary>
    public void SetKeepTime(float seconds)
    {
        _KeepTime = seconds;
        Animator?.Set(EntityAnimatorParameter.KeepTime, seconds);
    }

    public void SetSpeed(float factor)
    {
        _Speed = factor;
        SetReadSpeed();
    }

    public void SetReadSpeed() => Animator?.Speed = (Entity.GetTimeSpace()?.TimeScale ?? 1) * _Speed;

    public void OnTimeScaleChange(float newScale, float oldScale) => SetReadSpeed();

    public bool IsIdle() => Animator is { } animator && animator.GetFloat(EntityAnimatorParameter.Move) == 0
        && EntityAnimatorConfig.GetEntityAnimationTransitionValue(animator.CurrentState()) == Idle;

    public bool IsInitialized() => Animator is not null;

    /// <summary>Plays the reaction to a hit, by its strength and the posture of the entity.</summary>
    public void OnHit(int hitStrength, CharactorStateType hitState, float stiffTime, int riseType)
    {
        if (Animator is not { } animator) return;
        RiseType = riseType;
        IsRecovery = false;
        _StiffTimer = stiffTime;
        if (hitStrength <= 0) return;
        animator.Set(EntityAnimatorParameter.HitState, (int)hitState);
        animator.Set(EntityAnimatorParameter.HitStrength, hitStrength);
        if (Entity.IsDead) return;
        var action = hitState switch
        {
            CharactorStateType.Stand => hitStrength is BowingHit or > StrongHit
                ? EntityAnimationTransitionValue.Hit_Bow : EntityAnimationTransitionValue.Hit_Back,
            CharactorStateType.Float => EntityAnimationTransitionValue.Hit_Air,
            CharactorStateType.Down => IsTareState(animator.CurrentState()) || IsTareState(animator.NextState())
                ? EntityAnimationTransitionValue.Hit_Tare : EntityAnimationTransitionValue.Hit_Lie,
            _ => EntityAnimationTransitionValue.Default,
        };
        if (action != EntityAnimationTransitionValue.Default) SetState((int)action);
    }

    public void SetAnimatorController(AnimationGraph? controller) => Animator?.Graph = controller;

    public void SetAnimatorLayerWeight(int layer, float weight) => Animator?.SetLayerWeight(layer, weight);

    public void SetAnimatorParam(string name, float value) => Animator?.Set(name, value);

    public void PlayAnimation(string name, int layer, float normalizedTime) => Animator?.Play(name, layer, normalizedTime);

    public static bool IsHHRState(AnimatorState state) =>
        state.Tag is EntityAnimatorTag.Hit or EntityAnimatorTag.Hold or EntityAnimatorTag.Recovery;

    public static bool IsTareState(AnimatorState state) =>
        (EntityAnimationTransitionValue)EntityAnimatorConfig.GetEntityAnimationTransitionValue(state)
            is EntityAnimationTransitionValue.Hit_Tare or EntityAnimationTransitionValue.Hold_Tare
            or EntityAnimationTransitionValue.Recovery_Tare;

    /// <summary>An animator that is hidden starts over, but a dead entity must not stand after a story.</summary>
    private void Resume(Animator animator)
    {
        isInterrupted = false;
        if (animator.Play(shown.Hash, 0, shown.NormalizedTime)) animator.Evaluate(0);
    }

    /// <summary>Ends the request for an action that the model has taken, and reports which action it plays.</summary>
    private void NoteAction(Animator animator, AnimatorState seen, bool isBlending)
    {
        var isEntering = isBlending && seen.Hash != shown.Hash;
        shown = seen;
        var asked = animator.GetInt(EntityAnimatorParameter.Action);
        var played = EntityAnimatorConfig.GetEntityAnimationTransitionValue(seen);
        // A request that comes while the model already begins to run waits for the end of the blend.
        if (isBlending ? isEntering && played == Taken : played == asked) animator.Set(EntityAnimatorParameter.Action, Taken);
        // The end of a run must be noticed, too. A run has the same number as an action that the model has taken.
        if (_CurrAnimState == played || (_CurrAnimState == asked && asked != Taken)) return;
        var before = _CurrAnimState;
        _CurrAnimState = played;
        OnChangeState(before, played);
    }

    /// <summary>Not sent in fights, where actions change too often.</summary>
    private void OnChangeState(int oldState, int newState)
    {
        if (oldState == newState || ScenesManager.Instance.currSceneType == SceneType.Fight) return;
        CoreDispatcher.Dispatch(CoreEvent.ENTITY_ANIM_CHANGE_STATE, Entity.gid, oldState, newState);
        CoreDispatcher.DispatchToLua(CoreEvent.ENTITY_ANIM_CHANGE_STATE_FOR_LUA,
            string.Create(CultureInfo.InvariantCulture, $"{Entity.gid},{oldState},{newState}"));
    }
}

/// <summary>Lets scripts play actions of entities.</summary>
[ForScripts]
public static class AnimatorManager
{
    /// <summary>The own hero dismounts for actions that can't be played on a mount.</summary>
    public static void SetAnimatorStateForLua(string gid, int state)
    {
        var id = long.Parse(gid, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
        var entities = EntityManager.Instance;
        if (entities.EntityRole is { } role && role.gid == id)
        {
            if (state > EntityAnimatorConfig.LastOrdinaryAction) role.MarkTempDisableRiding();
            else role.CheckRestoreRiding();
            role.SetAnimatorState(state);
        }
        else
        {
            entities.GetUpdateEntity(id)?.SetAnimatorState(state);
        }
    }
}
