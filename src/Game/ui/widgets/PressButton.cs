namespace com.game.uiBase;

/// <summary>Reports when it is pressed, at once or after a delay, and when the touch ends or leaves it.</summary>
[ForScripts]
public sealed class PressButton : Component, IPointerDown, IPointerUp, IPointerExit
{
    public bool isPointerDown;

    private Action<bool>? onPress;
    private float delay;
    private Routine? coro;

    /// <summary>Sets the listener in place of an earlier one. The result removes it.</summary>
    public Action AddListener(Action<bool> action) => AddDelayListener(action, 0);

    /// <param name="delay">Scaled seconds until a press is reported.</param>
    public Action AddDelayListener(Action<bool> action, float delay)
    {
        (onPress, this.delay) = (action, delay);
        return () => onPress = null;
    }

    public void OnPointerDown(PointerEvent? e)
    {
        coro?.Stop();
        if (delay > 0) coro = StartRoutine(PressLater());
        else ReportPress(true);
    }

    public void OnPointerUp(PointerEvent? e)
    {
        coro?.Stop();
        if (isPointerDown) ReportPress(false);
    }

    public void OnPointerExit(PointerEvent? e)
    {
        coro?.Stop();
        ReportPress(false);
    }

    /// <summary>A hidden button isn't told of the release.</summary>
    protected override void OnDisable()
    {
        if (!IsDestroyed) OnPointerUp(null);
    }

    /// <summary>A closed panel that still holds the listener's removal would otherwise never be freed.</summary>
    protected override void OnDestroy() => onPress = null;

    private IEnumerator<Wait> PressLater()
    {
        yield return Wait.Seconds(delay);
        ReportPress(true);
    }

    private void ReportPress(bool isDown)
    {
        isPointerDown = isDown;
        onPress?.Invoke(isDown);
    }
}
