/*
 * Remembers one touch for each joystick and reports its later states through that side's event. In
 * each step, a touch with a remembered Id goes to its side wherever the finger now is; another is
 * taken only in its Began phase, if the selected UI object is one of the joysticks.
 */
namespace MORV.InputExt;

/// <summary>
/// Tells which finger holds the left and which the right of two joysticks. A finger belongs to the joystick on which it began.
/// </summary>
public sealed class TouchManager : SingletonComponent<TouchManager>
{
    public SceneObject? _LeftJoystickSceneObject;
    public SceneObject? _RightJoystickSceneObject;

    private Touch? _LeftTouch;
    private Touch? _RightTouch;

    public event Action<Touch>? _OnLeftTouch;

    public event Action<Touch>? _OnRightTouch;

    protected override void OnStep()
    {
        var handled = 0;
        foreach (var touch in Input.Touches)
        {
            // Only touches passed to a side count, so fingers elsewhere on the screen don't use up
            // the two places.
            if (handled == 2) return;
            // Without a remembered touch the right side is null, which equals no Id.
            if (touch.Id == _LeftTouch?.Id) SetLeftTouch(touch);
            else if (touch.Id == _RightTouch?.Id) SetRightTouch(touch);
            else if (touch.Phase != TouchPhase.Began || !AddTouch(touch)) continue;
            handled++;
        }
    }

    private bool AddTouch(Touch touch)
    {
        if (UiEvents.Selected is not { } selected) return false;
        if (selected == _LeftJoystickSceneObject) SetLeftTouch(touch);
        else if (selected == _RightJoystickSceneObject) SetRightTouch(touch);
        else return false;
        return true;
    }

    private void SetLeftTouch(Touch touch)
    {
        _LeftTouch = touch;
        _OnLeftTouch?.Invoke(touch);
    }

    private void SetRightTouch(Touch touch)
    {
        _RightTouch = touch;
        _OnRightTouch?.Invoke(touch);
    }
}
