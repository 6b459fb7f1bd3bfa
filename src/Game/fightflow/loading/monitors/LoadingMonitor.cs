/*
 * Adds the latest progress to the common panel's log, behind the fields of the base class.
 */
using System.Text;

public sealed class LoadingMonitor() : BaseLoadingMonitor(LoadingType.CommonLoading)
{
    private float m_progress;

    public void SetProgress(float progress)
    {
        if (!LoadingManager.InErrorMonitor) m_progress = progress;
    }

    protected override void RefreshLogStringBuilderContent(StringBuilder log)
    {
        base.RefreshLogStringBuilderContent(log);
        log.Append($",{m_progress}");
    }

    protected override void Reset()
    {
        base.Reset();
        // Otherwise the next load's log would start with the old progress.
        m_progress = 0;
    }
}
