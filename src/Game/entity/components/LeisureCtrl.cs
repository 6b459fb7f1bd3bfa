/*
 * Counts down while an entity stands idle and then runs one randomly picked action from a list.
 * Callers set the timing with InitLeisureCtrl and fill the list through the Action and Append
 * methods; OnUpdate does the rest. OnReset empties the list, so filling has to come after it. With
 * an empty list nothing happens.
 */
namespace MORV.EntityExt;

/// <summary>Lets idle entities play an action now and then.</summary>
public sealed class LeisureCtrl : EntityCtrlBase
{
    public const bool DEFAULT_ONLY_SAFE = true;
    public const float DEFAULT_ACTION_INTERVAL = 8.5f;
    public const float DEFAULT_ACTION_INTERVAL_MIN = 5;
    public const float DEFAULT_ACTION_RANDOM_L = -1.5f;
    public const float DEFAULT_ACTION_RANDOM_R = 1.5f;

    private bool _OnlySafe;
    private float _Interval;
    private float _Tick;

    /// <summary>
    /// An action added twice is drawn twice as often as one added once.
    /// </summary>
    public List<Action> Actions { get; } = [];

    public void InitLeisureCtrl(bool onlySafe, float interval)
    {
        (_OnlySafe, _Interval) = (onlySafe, interval);
        _Tick = RandomInterval();
    }

    /// <summary>
    /// With an interval of 8.5 the wait lies between 7 and 10 seconds; with 5, a draw of -1.5 gives
    /// 3.5, which is raised to 5.
    /// </summary>
    public float RandomInterval() => Math.Max(DEFAULT_ACTION_INTERVAL_MIN,
        _Interval + RandomSource.Range(DEFAULT_ACTION_RANDOM_L, DEFAULT_ACTION_RANDOM_R));

    public void ActionAnimation(int actionId) => Actions.Add(new AnimationAction(actionId));

    public void ActionSay(string content) => Actions.Add(new SayAction(content));

    public void AppendRoleAndPlayerDefaultActions()
    {
        for (var action = EntityAnimationTransitionValue.Fun1; action <= EntityAnimationTransitionValue.Fun8; action++)
            ActionAnimation((int)action);
    }

    public void AppendPetDefaultActions()
    {
        foreach (var action in new[] { 0, 91, 11, 21, 31 }) ActionAnimation(action);
    }

    public override void OnReset()
    {
        _Tick = 0;
        Actions.Clear();
    }

    public override void OnDispose() => Actions.Clear();

    public override void OnUpdate(float deltaTime)
    {
        // These states pause the countdown without resetting it, so it resumes where it stopped.
        if (Actions.Count == 0 || Entity.IsDead || Entity.FollowingMoving || (_OnlySafe && ScenesManager.Instance.IsInFight)
            || Entity.GetAnimatorState() > EntityAnimatorConfig.LastOrdinaryAction) return;
        if (Entity.isMoving || Entity.isPathing)
        {
            // No action right after the entity has stopped.
            if (_Tick <= DEFAULT_ACTION_INTERVAL_MIN) _Tick = RandomInterval();
            return;
        }
        _Tick -= deltaTime;
        if (_Tick > 0) return;
        // Drawn anew for each round, so that entities with equal settings drift apart.
        _Tick = RandomInterval();
        // The list can't be empty here, since the first check has returned in that case.
        Actions[RandomSource.Range(0, Actions.Count)].Execute(this);
    }

    public abstract record Action
    {
        public abstract void Execute(LeisureCtrl ctrl);
    }

    public sealed record AnimationAction(int ActionId) : Action
    {
        public override void Execute(LeisureCtrl ctrl) => ctrl.Entity.SetAnimatorState(ActionId);
    }

    public sealed record SayAction(string Content) : Action
    {
        public override void Execute(LeisureCtrl ctrl) => ctrl.Entity.Say(Content);
    }
}
