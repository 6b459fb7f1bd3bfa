namespace GameCore.TouchExt;

/// <summary>Listeners for touches on the left and right half of the screen, and a switch for all of them.</summary>
public sealed class TouchManager : Singleton<TouchManager>
{
    private Action<GameTouchInfo>? _OnLeftTouch;
    private Action<GameTouchInfo>? _OnRightTouch;

    public bool _TouchLocked { get; private set; }

    public void OpenTouch() => _TouchLocked = false;

    public void StopTouch() => _TouchLocked = true;

    public void AddLeftTouchHandleEvent(Action<GameTouchInfo> handler) => _OnLeftTouch += handler;

    public void AddRightTouchHandleEvent(Action<GameTouchInfo> handler) => _OnRightTouch += handler;

    public void Update() { }
}

public struct GameTouchInfo
{
    public TouchPhase touchPhase;
    public Vector2 firstTouchPoint;
    public Vector2 currTouchPoint;
}
