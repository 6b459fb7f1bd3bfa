/// <summary>A timer for scripts and panels that keeps its pace while the game is slowed down.</summary>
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

    /// <summary>The first call comes when both delay and interval have passed, then one at every interval.</summary>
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

    /// <summary>Calls the end callbacks, which it keeps for a later start.</summary>
    public void StopTimer()
    {
        GlobalTimer.Instance.RemoveUnscaleUpdateAction(intervalStep);
        m_timeIndex = m_interval = m_delayTime = 0;
        // An end callback may stop the timer once more.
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
        GlobalTimer.Instance.AddUnscaleUpdateAction(intervalStep);
    }

    private void StepInterval(float dt)
    {
        m_timeIndex += dt;
        if (m_timeIndex < m_interval || m_timeIndex < m_delayTime) return;
        // Counted first: the call may start the timer anew.
        m_timeIndex -= m_interval;
        m_delayTime = 0;
        if (luaTick is { IsPresent: true }) luaTick.Call();
        coreTick?.Invoke();
    }
}
