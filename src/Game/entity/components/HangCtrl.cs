/*
 * Counts down while hanging is allowed and only reports the result: the caller has to read
 * hanging, call StopHang to restart the wait, or BeginHang to skip it.
 */
namespace MORV.EntityExt;

/// <summary>Starts auto-fight when the player has given no input for a while.</summary>
public sealed class HangCtrl : EntityCtrlBase
{
    private float _CountDownTime;
    private float _Tick;

    public bool canHang { get; private set; }

    public bool hanging => canHang && _Tick <= 0;

    public void InitHangCtrl(bool canHang, float countDownTime)
    {
        (this.canHang, _CountDownTime) = (canHang, countDownTime);
        // A time of 0 makes hanging true at once.
        if (canHang) _Tick = countDownTime;
    }

    public bool BeginHang()
    {
        if (canHang) _Tick = 0;
        return canHang;
    }

    public bool StopHang()
    {
        if (!canHang) return false;
        _Tick = _CountDownTime;
        // False if the wait is 0, because hanging then stays true.
        return _Tick > 0;
    }

    public override void OnReset() => canHang = false;

    public override void OnDispose() => canHang = false;

    public override void OnUpdate(float deltaTime)
    {
        // A pause holds the countdown.
        if (canHang && !CTimerManager.Instance.isPause) _Tick = Math.Max(0, _Tick - deltaTime);
    }
}
