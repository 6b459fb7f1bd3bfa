namespace com.game.uiBase;

/// <summary>Acts once when it is tapped, and again and again while it is held. It counts real time.</summary>
public sealed class LongPressButton : Component, IPointerDown, IPointerUp, IPointerExit
{
    private Action? _action;
    private float _delay;
    private float _interval;
    private float _startPressTime;

    /// <summary>Null until it acted while it was held.</summary>
    private float? _repeatActionTime;
    private bool _isPress;

    /// <summary>Also in the frame after the release, which may still bring the one action of a tap.</summary>
    private bool _isUpdate;

    /// <summary>Replaces an earlier listener. The result unbinds the new one.</summary>
    /// <param name="delay">Seconds until a press counts as held.</param>
    /// <param name="interval">Seconds from one action to the next.</param>
    public Action AddListener(Action action, float delay, float interval)
    {
        (_action, _delay, _interval) = (action, delay, interval);
        return () => _action = null;
    }

    public void DoAction() => _action?.Invoke();

    public void OnPointerDown(PointerEvent e)
    {
        (_isPress, _isUpdate) = (true, true);
        (_startPressTime, _repeatActionTime) = (Clock.RealTime, null);
    }

    public void OnPointerUp(PointerEvent e) => _isPress = false;

    public void OnPointerExit(PointerEvent e) => _isPress = false;

    protected override void OnStep()
    {
        if (!_isUpdate) return;
        var now = Clock.RealTime;
        var isHeld = now - _startPressTime >= _delay;
        if (!_isPress)
        {
            _isUpdate = false;
            // A tap counts also when the frames were too slow to tell it from a hold.
            if (_repeatActionTime is null) DoAction();
        }
        else if (isHeld && (_repeatActionTime is not { } last || now - last >= _interval))
        {
            _repeatActionTime = now;
            DoAction();
        }
    }

    /// <summary>A hidden button hears nothing of its release.</summary>
    protected override void OnDisable() => (_isPress, _isUpdate) = (false, false);
}
