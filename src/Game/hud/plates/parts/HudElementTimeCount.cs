/*
 * Shows the seconds left until a countdown ends. SetTimeCount stores the start and begins a timer,
 * whose callback redraws the text and places the part again; at zero, Forget stops the timer and
 * empties the text.
 */
namespace UIHud;

/// <summary>Counts seconds down, by the device's clock.</summary>
public sealed class HudElementTimeCount : HudElementBase
{
    private const float interval = 1;

    private readonly TimerForLua vp = new();
    private UiText m_txtTimeCount = null!;
    private string strTimeFormat = "";
    private int m_iCountTime;
    private long m_timeStamp;
    private (Vector3 Point, float Y) place;

    public override void Initialize(HUD_UPDATE_ELEMENT kind, SceneObject template, SceneObject instance)
    {
        base.Initialize(kind, template, instance);
        m_txtTimeCount = instance.Get<UiText>()!;
    }

    public void SetTimeCount(int seconds, string? format)
    {
        (m_iCountTime, strTimeFormat, m_timeStamp) = (seconds, format ?? "", TimeUtil.GetTimeStamp());
        Show(seconds);
        vp.StopTimer();
        vp.BeginTimerForCore(0, interval, CountTimerCallBack, null);
    }

    public override void SetPosition(Vector3 point, float y)
    {
        // Kept so that the timer's callback can repeat the last placement without the caller.
        place = (point, y);
        base.SetPosition(point, y);
    }

    public void CountTimerCallBack()
    {
        // Derived from the clock rather than by counting ticks, so a late tick doesn't lengthen
        // the countdown: 10 seconds started at stamp 1000 show 7 at 1003 and end at 1010.
        var rest = m_iCountTime - (int)(TimeUtil.GetTimeStamp() - m_timeStamp);
        if (rest < 1) Forget();
        else Show(rest);
        // The text may have become narrower, and the plate doesn't arrange the part again for that.
        SetPosition(place.Point, place.Y);
    }

    protected override void Forget()
    {
        vp.StopTimer();
        m_txtTimeCount.Text = "";
    }

    private void Show(int seconds) =>
        RefreshText(TimeUtil.GetFormatTimeStr(seconds, strTimeFormat), m_txtTimeCount, m_elementRect);
}
