namespace com.game.uiBase;

/// <summary>Acts once for a tap, and repeatedly while it is held. Measures real time.</summary>
public sealed class LongPressButton : Component, IPointerDown, IPointerUp, IPointerExit
{
    private Action? _action;
    private float _delay;
    private float _interval;
    private double _startPressTime;

    /// <summary>The time of the last action while held; null if there was none.</summary>
    private double? _repeatActionTime;
    private bool _isPress;

    /// <summary>Also true in the frame after the release, in which a tap acts.</summary>
    private bool _isUpdate;
    private PointerEvent? finger;

    /// <summary>Sets the listener in place of an earlier one. The result removes it.</summary>
    /// <param name="delay">Seconds until a press counts as held.</param>
    /// <param name="interval">Seconds between two actions.</param>
    public Action AddListener(Action action, float delay, float interval)
    {
        (_action, _delay, _interval) = (action, delay, interval);
        return () => _action = null;
    }

    public void DoAction() => _action?.Invoke();

    public void OnPointerDown(PointerEvent e)
    {
        (_isPress, _isUpdate, finger) = (true, true, e);
        (_startPressTime, _repeatActionTime) = (Clock.RealTime, null);
    }

    public void OnPointerUp(PointerEvent e)
    {
        _isPress = false;
        // The touch now drags the list around the button, which is no tap.
        if (e.IsDragging && e.Dragged != Object) _isUpdate = false;
    }

    public void OnPointerExit(PointerEvent e) => _isPress = false;

    protected override void OnStep()
    {
        if (!_isUpdate) return;
        var now = Clock.RealTime;
        var isHeld = (float)(now - _startPressTime) >= _delay;
        if (!_isPress)
        {
            // A touch that has left the button may yet drag the list around it.
            if (finger?.Dragged is { } dragged && dragged != Object) return;
            _isUpdate = false;
            // Without an action so far, the press was a tap, even if a slow frame made it longer than `_delay`.
            if (_repeatActionTime is null) DoAction();
        }
        else if (isHeld && (_repeatActionTime is not { } last || (float)(now - last) >= _interval))
        {
            _repeatActionTime = now;
            DoAction();
        }
    }

    /// <summary>A hidden button isn't told of the release.</summary>
    protected override void OnDisable() => (_isPress, _isUpdate) = (false, false);

    /// <summary>A closed panel that still holds the listener's removal would otherwise never be freed.</summary>
    protected override void OnDestroy() => _action = null;
}
