namespace MORV.EntityExt;

/// <summary>Updates the arrows towards monsters outside the screen, as long as the own hero exists.</summary>
public sealed class MonsterGuideCtrl : EntityCtrlBase
{
    private const float Interval = 0.15f;

    private float m_fTimeLimit;

    public override void OnReset() => m_fTimeLimit = 0;

    public override void OnUpdate(float deltaTime)
    {
        m_fTimeLimit += Clock.FrameTime;
        if (m_fTimeLimit <= Interval) return;
        m_fTimeLimit = 0;
        UIHudManager.Instance.HudMonsterTips();
    }

    /// <summary>No update follows that would hide the arrows.</summary>
    public override void OnDispose() => FightTipsHud.Hide();
}
