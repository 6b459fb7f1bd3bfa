using System.Text;

/// <summary>
/// Remembers when a load began, and reports to the crash-report service if it doesn't end or if begin and end don't match. Only
/// the first fault in a process is reported, since later ones may follow from it.
/// </summary>
public abstract class LoadingWatch
{
    private const float TIMEOUT = 20;
    private const int Nowhere = -1;

    private TimerForLua? m_timer;
    private LoadingData? m_loadingData;
    private double m_oldBeginTime = -1;
    private double m_beginTime = -1;

    /// <summary>The id of the scene that is loading.</summary>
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

    /// <param name="stuck">The message to report if the load doesn't end in time.</param>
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
