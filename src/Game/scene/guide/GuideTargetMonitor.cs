/// <summary>
/// Tells the scripts when the element that a step of the guide points at appears and disappears: without its element, a step
/// ends.
/// </summary>
[ForScripts]
public sealed class GuideTargetMonitor : Component
{
    /// <summary>The step's number.</summary>
    public int nid;

    /// <summary>Whether disappearing is reported too.</summary>
    public bool active = true;

    /// <summary>A routine that sends an event to the scripts in the next frame.</summary>
    public IEnumerator<Wait> DispatchNessage(string msg, int nid, bool value)
    {
        yield return Wait.NextFrame;
        CoreDispatcher.DispatchToLua(msg, nid, value);
    }

    protected override void OnEnable() => CoreDispatcher.DispatchToLua(CoreEvent.C2L_GUIDE_TARGET_UI_ENABLE, nid);

    protected override void OnDisable()
    {
        if (!active) return;
        GameLogManager.Instance.Log("Guide", "Target UI is disabled, guide will be stopped.", new Color(1, 0, 0));
        CoreDispatcher.DispatchToLua(CoreEvent.C2L_GUIDE_TARGET_UI_DISABLE, nid);
    }
}
