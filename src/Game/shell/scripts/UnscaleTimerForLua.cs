/// <summary>A timer for scripts and panels in real time, which slow motion doesn't affect.</summary>
[ForScripts]
public sealed class UnscaleTimerForLua
{
    public delegate void CALL_BACK();

    private readonly GlobalTimer.UPDATE intervalStep;

    private float m_timeIndex;
    private float m_interval;
    private float m_delayTime;
    private LuaFunction? luaTick;
    private LuaFunction? luaEnd;
    private CALL_BACK? coreTick;
    private CALL_BACK? coreEnd;
    private bool isEnding;

    public UnscaleTimerForLua() => intervalStep = StepInterval;

    /// <summary>The first call comes when both delay and interval have passed, the others at every interval.</summary>
    public void BeginTimer(float delay, float interval, LuaFunction? tick, LuaFunction? end)
    {
        luaTick = tick;
        luaEnd = end;
        Begin(delay, TimerForLua.AtLeastOneFrame(interval, Clock.UnscaledFrameTime));
    }

    public void BeginTimerForCore(float delay, float interval, CALL_BACK? tick, CALL_BACK? end)
    {
        coreTick = tick;
        coreEnd = end;
        Begin(delay, TimerForLua.AtLeastOneFrame(interval, Clock.FrameTime));
    }

    /// <summary>Stops the timer and calls the end callbacks, which stay set for the next start.</summary>
    public void StopTimer()
    {
        GlobalTimer.Instance.RemoveUnscaleUpdateAction(intervalStep);
        m_timeIndex = m_interval = m_delayTime = 0;
        // An end callback may call `StopTimer` again.
        if (isEnding) return;
        isEnding = true;
        try
        {
            if (luaEnd is { IsPresent: true }) luaEnd.Call();
            coreEnd?.Invoke();
        }
        finally
        {
            isEnding = false;
        }
    }

    private void Begin(float delay, float interval)
    {
        m_timeIndex = 0;
        m_delayTime = delay;
        m_interval = interval;
        GlobalTimer.Instance.AddUnscaleUpdateAction(intervalStep, waits: true);
    }

    private void StepInterval(float dt)
    {
        m_timeIndex += dt;
        if (m_timeIndex < m_interval || m_timeIndex < m_delayTime) return;
        // Subtract first, since the callback may start the timer again.
        m_timeIndex -= m_interval;
        m_delayTime = 0;
        if (luaTick is { IsPresent: true }) luaTick.Call();
        coreTick?.Invoke();
    }
}
