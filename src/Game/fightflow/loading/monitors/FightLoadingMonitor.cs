/*
 * Adds an effect type and a progress value to the panel checks, so that the log shows how far a
 * fight's load came.
 */
using System.Text;

public sealed class FightLoadingMonitor() : BaseLoadingMonitor(LoadingType.FightLoading)
{
    private int m_effectType;
    private float m_progress;

    public void SetProgress(int effectType, float progress)
    {
        if (!LoadingManager.InErrorMonitor) (m_effectType, m_progress) = (effectType, progress);
    }

    protected override void RefreshLogStringBuilderContent(StringBuilder log)
    {
        base.RefreshLogStringBuilderContent(log);
        log.Append($",{m_effectType},{m_progress}");
    }

    /// <summary>
    /// Zeroes both values, lest the next load's log show old ones.
    /// </summary>
    protected override void Reset()
    {
        base.Reset();
        (m_effectType, m_progress) = (0, 0);
    }
}
