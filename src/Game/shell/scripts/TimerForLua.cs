/// <summary>
/// A timer for scripts and panels, in scaled time. It can be started again; if started in another mode, both modes run until it
/// is stopped. One that is started by another timer waits for the next frame: otherwise scripts that always start the next timer
/// in the call of the last one could hold the frame for ever.
/// </summary>
[ForScripts]
public sealed class TimerForLua
{
    private const float Tolerance = 0.00001f;

    public delegate void CALL_BACK();

    private readonly GlobalTimer.UPDATE delayStep;
    private readonly GlobalTimer.UPDATE beatStep;
    private readonly GlobalTimer.UPDATE intervalStep;

    private float m_timeIndex;
    private float m_interval;
    private float m_delayTime;
    private LuaFunction? luaTick;
    private LuaFunction? luaEnd;
    private CALL_BACK? coreTick;
    private CALL_BACK? coreEnd;

    // Counts starts. If the callback starts the timer again, the timer must not be stopped after the callback.
    private int starts;

    public TimerForLua()
    {
        delayStep = StepDelay;
        beatStep = StepBeat;
        intervalStep = StepInterval;
    }

    /// <summary>Calls the function once, after the delay.</summary>
    public void BeginTimerDelay(float delay, LuaFunction? tick)
    {
        starts++;
        m_delayTime = delay;
        luaTick = tick;
        GlobalTimer.Instance.AddLateUpdateAction(delayStep, waits: true);
    }

    /// <summary>Calls the function at every interval until the timer is stopped.</summary>
    public void BeginTimerBeat(float interval, LuaFunction? tick)
    {
        starts++;
        m_interval = interval;
        m_timeIndex = 0;
        luaTick = tick;
        GlobalTimer.Instance.AddLateUpdateAction(beatStep, waits: true);
    }

    /// <summary>The first call comes when both delay and interval have passed, the others at every interval.</summary>
    public void BeginTimer(float delay, float interval, LuaFunction? tick, LuaFunction? end)
    {
        luaTick = tick;
        luaEnd = end;
        BeginInterval(delay, interval);
    }

    public void BeginTimerForCore(float delay, float interval, CALL_BACK? tick, CALL_BACK? end)
    {
        coreTick = tick;
        coreEnd = end;
        BeginInterval(delay, interval);
    }

    /// <summary>Stops all modes, then calls the end callbacks; an exception in these is logged.</summary>
    public void StopTimer()
    {
        var timer = GlobalTimer.Instance;
        timer.RemoveLateUpdateAction(intervalStep);
        timer.RemoveLateUpdateAction(delayStep);
        timer.RemoveLateUpdateAction(beatStep);
        m_timeIndex = m_interval = m_delayTime = 0;
        var (forLua, forCore) = (luaEnd, coreEnd);
        luaTick = luaEnd = null;
        coreTick = coreEnd = null;
        try
        {
            if (forLua is { IsPresent: true }) forLua.Call();
            forCore?.Invoke();
        }
        catch (Exception exception)
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, exception.ToString());
        }
    }

    /// <summary>The local time with the chosen parts, two digits each.</summary>
    public static string SystemTimeToString(bool showHours, bool showMinutes, bool showSeconds)
    {
        var now = Clock.UtcNow.ToLocalTime();
        return string.Join(":", new[] { (showHours, now.Hour), (showMinutes, now.Minute), (showSeconds, now.Second) }
            .Where(static part => part.Item1).Select(static part => part.Item2.ToString("D2")));
    }

    /// <summary>Does nothing; it exists for the scripts.</summary>
    public void TrackingState(bool isTracked) { }

    /// <summary>Does nothing; it exists for the scripts.</summary>
    public static void DumpAliveTimer() { }

    private void BeginInterval(float delay, float interval)
    {
        starts++;
        m_timeIndex = 0;
        m_delayTime = delay;
        m_interval = AtLeastOneFrame(interval, Clock.FrameTime);
        GlobalTimer.Instance.AddLateUpdateAction(intervalStep, waits: true);
    }

    internal static float AtLeastOneFrame(float interval, float frame) =>
        Math.Abs(interval) <= Tolerance ? 0 : interval <= frame ? Clock.FrameTime : interval;

    private void StepDelay(float dt)
    {
        m_delayTime -= dt;
        if (m_delayTime > 0) return;
        GlobalTimer.Instance.RemoveLateUpdateAction(delayStep);
        var tick = luaTick;
        luaTick = null;
        var start = starts;
        if (tick is { IsPresent: true }) tick.Call();
        if (start == starts) StopTimer();
    }

    private void StepBeat(float dt)
    {
        m_timeIndex += dt;
        if (m_timeIndex < m_interval) return;
        m_timeIndex -= m_interval;
        if (luaTick is { IsPresent: true }) luaTick.Call();
    }

    private void StepInterval(float dt)
    {
        m_timeIndex += dt;
        if (m_timeIndex < m_interval || m_timeIndex < m_delayTime) return;
        m_timeIndex -= m_interval;
        m_delayTime = 0;
        if (luaTick is { IsPresent: true }) luaTick.Call();
        coreTick?.Invoke();
    }
}
