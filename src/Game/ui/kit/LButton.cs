namespace Lui;

/// <summary>Reports a press in every frame, and once when it has become a long press.</summary>
public sealed class LButton : Component, IPointerDown, IPointerUp, IPointerExit
{
    public const float LONGPRESS_TIME = 0.5f;

    public Action? onLongClickHandler;
    public Action? onLongClickUpdate;

    private bool _isRunning;

    public void OnPointerDown(PointerEvent e)
    {
        _isRunning = true;
        CallAfter(LONGPRESS_TIME, executeLongClickHandler);
    }

    public void OnPointerUp(PointerEvent e) => Release();

    public void OnPointerExit(PointerEvent e) => Release();

    public void executeLongClickHandler() => onLongClickHandler?.Invoke();

    protected override void OnStep()
    {
        if (_isRunning) onLongClickUpdate?.Invoke();
    }

    /// <summary>A hidden button isn't told of the release.</summary>
    protected override void OnDisable() => Release();

    private void Release()
    {
        _isRunning = false;
        CancelCalls();
    }
}
