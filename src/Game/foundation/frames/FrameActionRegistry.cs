/// <summary>
/// Calls actions in the phases of every frame for objects that are no components, and holds the timed slow motion and pause. A
/// pause doesn't stop the actions: game code must check `isPause` itself.
///
/// Slow motion and pauses share one countdown. The latest of them sets it; when it ends, or by `ResetTimeScale`, all are over.
/// Code that ends its own must therefore leave one that other code has begun since.
/// </summary>
public abstract class FrameActionRegistry<T> : SingletonComponent<T> where T : FrameActionRegistry<T>
{
    private readonly FrameActions _OnUpdate = new();
    private readonly FrameActions _OnLateUpdate = new();
    private readonly FrameActions _OnFixedUpdate = new();

    public int countUpdate => _OnUpdate.Count;

    public int countLateUpdate => _OnLateUpdate.Count;

    public int countFixedUpdate => _OnFixedUpdate.Count;

    public bool isPause { get; private set; }

    /// <summary>Whether a timed slow motion or pause is running.</summary>
    public bool isTimeScale => timeScaleTick > 0;

    /// <summary>Remaining seconds of the slow motion or pause.</summary>
    public float timeScaleTick { get; private set; }

    /// <summary>Whether these seconds are scaled seconds.</summary>
    public bool timeScaleScaledTick { get; private set; }

    /// <summary>Whether only a call with `isForce` can replace the running slow motion or pause.</summary>
    public bool timeScaleForced { get; private set; }

    public float timeScale => Clock.TimeScale;

    /// <summary>What slow motion and pauses ask for. Steps of stories set the clock directly, and return it to this.</summary>
    internal float OwnTimeScale { get; private set => Clock.TimeScale = field = value; } = 1;

    public float time => (float)Clock.ScaledTime;

    public float deltaTime => Clock.FrameTime;

    public float unscaledDeltaTime => Clock.UnscaledFrameTime;

    public float fixedTime => MathF.Floor(time / fixedDeltaTime) * fixedDeltaTime;

    public float fixedDeltaTime => World.FixedStepTime;

    public float realtimeSinceStartup => (float)Clock.RealTime;

    /// <summary>Always 0, since frames follow the real clock.</summary>
    public float captureFramerate => 0;

    public float timeSinceLevelLoad => Clock.SceneTime;

    public float frameCount => Clock.FrameCount;

    /// <summary>Handles exceptions in actions; if it is null, an exception ends the pass and reaches the engine.</summary>
    protected virtual Action<Exception>? ErrorHandler => null;

    public void AddUpdateAction(ITimer timer, Action action) => _OnUpdate.Add(timer, action);

    public void AddLateUpdateAction(ITimer timer, Action action) => _OnLateUpdate.Add(timer, action);

    public void AddFixedUpdateAction(ITimer timer, Action action) => _OnFixedUpdate.Add(timer, action);

    public void RemoveUpdateAction(ITimer timer, Action? action = null) => _OnUpdate.Remove(timer);

    public void RemoveLateUpdateAction(ITimer timer, Action? action = null) => _OnLateUpdate.Remove(timer);

    public void RemoveFixedUpdateAction(ITimer timer, Action? action = null) => _OnFixedUpdate.Remove(timer);

    /// <summary>Slows the game down for some seconds. Scales outside 0 to 1 and durations up to 0 are ignored.</summary>
    public void SetTimeScale(float scale, float duration, bool scaledTick, bool isForce)
    {
        if (scale is not (> 0 and <= 1) || !Begin(duration, scaledTick, isForce)) return;
        OwnTimeScale = scale;
    }

    public void SetPause(float duration, bool isForce)
    {
        if (!Begin(duration, scaledTick: false, isForce)) return;
        isPause = true;
        OwnTimeScale = 1;
    }

    public void ResetTimeScale()
    {
        isPause = false;
        timeScaleTick = 0;
        timeScaleForced = false;
        OwnTimeScale = 1;
    }

    protected override void OnStep()
    {
        CountDown();
        _OnUpdate.Run(ErrorHandler);
    }

    protected override void OnLateStep() => _OnLateUpdate.Run(ErrorHandler);

    protected override void OnFixedStep() => _OnFixedUpdate.Run(ErrorHandler);

    private bool Begin(float duration, bool scaledTick, bool isForce)
    {
        if (!(duration > 0) || (timeScaleForced && !isForce)) return false;
        timeScaleTick = duration;
        timeScaleScaledTick = scaledTick;
        timeScaleForced = isForce;
        return true;
    }

    private void CountDown()
    {
        if (!isTimeScale) return;
        timeScaleTick -= timeScaleScaledTick ? Clock.FrameTime : Clock.UnscaledFrameTime;
        if (timeScaleTick <= 0) ResetTimeScale();
    }
}
