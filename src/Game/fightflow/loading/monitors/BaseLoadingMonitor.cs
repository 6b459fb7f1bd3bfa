/*
 * Checks that each load of a panel begins once, moves only forward and ends for the scene it began
 * with. BeginMonitor starts the base class's timer, SetMonitorState raises the state, and
 * FinishMonitor stops the timer and readies the monitor for the next load. Once InErrorMonitor is
 * set, these calls return at once, so the log keeps the values held at the first fault.
 */
using System.Text;

/// <summary>Watches one type of loading panel.</summary>
public abstract class BaseLoadingMonitor(LoadingType m_type) : LoadingWatch
{
    private PanelLoadingState m_state = PanelLoadingState.Finish;

    public void BeginMonitor(LoadingData request)
    {
        if (LoadingManager.InErrorMonitor) return;
        if (m_state != PanelLoadingState.Finish)
        {
            ThrowError("PanelLoading {0} scene not finish current={1} set={2} ", m_type, m_state, (int)PanelLoadingState.Begin);
        }
        else if (request.sceneId == m_sceneID)
        {
            ThrowError("PanelLoading {0} same scene current={1} ", m_type, m_sceneID);
        }
        else
        {
            m_state = PanelLoadingState.Begin;
            Begin(request, $"Stucked at PanelLoading {m_type} scene [ targetSceneId = {request.sceneId} ] ");
        }
    }

    /// <summary>Sets the next state; a state before the present one is a fault.</summary>
    public void SetMonitorState(PanelLoadingState state, object? data)
    {
        if (LoadingManager.InErrorMonitor) return;
        // An equal state passes. After Finish (1001), even OpenPanel (200) is a step back, so
        // BeginMonitor must come first.
        if (state < m_state)
        {
            ThrowError("PanelLoading {0} scene duplicate current={1} set={2} ", m_type, m_state, state);
            return;
        }
        m_state = state;
        RefreshMonitorState(data);
    }

    public void FinishMonitor(LoadingData request)
    {
        if (LoadingManager.InErrorMonitor) return;
        // The scene decides here, not the state: a load may end straight from Begin.
        if (request.sceneId == m_sceneID) Reset();
        else ThrowError("PanelLoading {0} Finish not same scene current={1} end={2} ", m_type, m_sceneID, request.sceneId);
    }

    protected virtual void RefreshMonitorState(object? data) { }

    protected override void RefreshLogStringBuilderContent(StringBuilder log)
    {
        AppendTimes(log);
        log.Append($",{m_type},{m_state}");
        AppendRequest(log);
    }

    protected virtual void Reset()
    {
        m_state = PanelLoadingState.Finish;
        End();
    }
}
