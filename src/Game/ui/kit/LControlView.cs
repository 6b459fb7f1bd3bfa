namespace Lui;

/// <summary>A joystick: it reports how far the knob is from the centre.</summary>
public sealed partial class LControlView : Component, IPointerDown, IDrag, IPointerUp
{
    /// <summary>Seconds in which the knob returns to the centre.</summary>
    public const float MOVE_DELAY = 0.5f;
    public const int PARAM_PRE = 10;

    [Stored] public Vector2 centerPoint;
    [Stored] public int radius = 100;

    /// <summary>Whether the knob glides back when it is released.</summary>
    [Stored] public bool relocateWithAnimation = true;

    /// <summary>The knob, a child object; without one, the last position of the touch counts.</summary>
    [Stored] public SceneObject? joyStick;

    /// <summary>Gets the offset from the centre, divided by 10.</summary>
    public Action<float, float>? onControlHandler;

    private Vector2 _lastPoint;
    private bool isHeld;
    private Tween? _return;

    private Vector2 StickPoint =>
        joyStick.Exists() ? new Vector2(joyStick.LocalPosition.X, joyStick.LocalPosition.Y) : _lastPoint;

    public void OnPointerDown(PointerEvent e)
    {
        stopAnimateUpdate();
        isHeld = true;
        if (joyStick.Exists())
        {
            if (e.Under != joyStick) return;
        }
        else if (PointOf(e) is { } point)
        {
            _lastPoint = point;
        }
        onExecuteEventHandle();
    }

    public void OnDrag(PointerEvent e)
    {
        if (PointOf(e) is not { } point) return;
        var way = point - centerPoint;
        if (way.Length() > radius) way *= radius / way.Length();
        MoveStick(centerPoint + way);
        isHeld = true;
        onExecuteEventHandle();
    }

    public void OnPointerUp(PointerEvent? e)
    {
        isHeld = false;
        if (!joyStick.Exists()) onExecuteEventHandle();
        else relocateJoystick(relocateWithAnimation);
    }

    public void stopAnimateUpdate() => _return?.Stop();

    public void onExecuteEventHandle()
    {
        var way = (StickPoint - centerPoint) / PARAM_PRE;
        onControlHandler?.Invoke(way.X, way.Y);
    }

    /// <summary>Returns the knob to the centre: at once with a last report, or gliding with a report in every frame.</summary>
    public void relocateJoystick(bool anim)
    {
        if (!anim)
        {
            onExecuteEventHandle();
            MoveStick(centerPoint);
            return;
        }
        stopAnimateUpdate();
        var from = StickPoint;
        _return = new Tween(this, MOVE_DELAY, share =>
        {
            MoveStick(Vector2.Lerp(from, centerPoint, share));
            onExecuteEventHandle();
        }).Unscaled();
    }

    /// <summary>A hidden joystick isn't told of the release.</summary>
    protected override void OnDisable()
    {
        if (isHeld && !IsDestroyed) OnPointerUp(null);
    }

    private void MoveStick(Vector2 to)
    {
        if (joyStick.Exists()) joyStick.LocalPosition = new Vector3(to, joyStick.LocalPosition.Z);
        else _lastPoint = to;
    }

    private Vector2? PointOf(PointerEvent e) => Object.Rect?.LocalPoint(e.Position, e.PressCamera);
}
