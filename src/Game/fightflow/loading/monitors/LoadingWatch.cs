using System.Text;

/// <summary>
/// Notes when a load began, and tells the crash-report service when one does not end, or when begin and end do not belong together.
/// It tells once in the process: what comes after a first fault says nothing.
/// </summary>
public abstract class LoadingWatch
{
    private const float TIMEOUT = 20;
    private const int Nowhere = -1;

    private TimerForLua? m_timer;
    private LoadingData? m_loadingData;
    private float m_oldBeginTime = -1;
    private float m_beginTime = -1;

    /// <summary>The scene that is loading.</summary>
    protected int m_sceneID { get; private set; } = Nowhere;

    public void StopWaiting() => m_timer?.StopTimer();

    public void RefreshLogStringBuilder(StringBuilder log)
    {
        log.Append('[');
        RefreshLogStringBuilderContent(log);
        log.Append(']');
    }

    protected static void ThrowError(string format, params object?[] values)
    {
        if (LoadingManager.InErrorMonitor) return;
        LoadingManager.InErrorMonitor = true;
        ErrorReport.ReportErrorF(format, true, values);
    }

    protected virtual void RefreshLogStringBuilderContent(StringBuilder log) { }

    protected void AppendTimes(StringBuilder log) => log.Append($"{m_oldBeginTime:f2},{m_beginTime:f2}");

    protected void AppendRequest(StringBuilder log)
    {
        if (m_loadingData is { } request) log.Append($",{request.sceneId},{request.fightType},{request.isNeedLoadScene}");
    }

    /// <param name="stuck">Is told if the load has not ended in time.</param>
    protected void Begin(LoadingData request, string stuck)
    {
        (m_sceneID, m_loadingData) = (request.sceneId, request);
        (m_oldBeginTime, m_beginTime) = (m_beginTime, Clock.RealTime);
        m_timer ??= new TimerForLua();
        m_timer.BeginTimerForCore(0, TIMEOUT, () =>
        {
            ThrowError("{0}", stuck);
            StopWaiting();
        }, null);
    }

    protected void End()
    {
        StopWaiting();
        m_sceneID = Nowhere;
    }
}
