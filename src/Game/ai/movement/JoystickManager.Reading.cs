namespace MORV.InputExt;

/// <summary>Reads the joystick's input: a finger on phones, elsewhere keys and the mouse.</summary>
public sealed partial class JoystickManager
{
    private static readonly Vector2 Up = Vector2.UnitY;
    private static readonly Vector2 Right = Vector2.UnitX;

    private static readonly Key[] DirectionKeys = [Key.W, Key.S, Key.A, Key.D];

    /// <summary>Indexed by the sum of the pressed keys: W 1, S 2, A 4, D 8. Zero where the keys cancel each other out.</summary>
    private static readonly Vector2[] KeyDirections =
    [
        Vector2.Zero, Up, -Up, Up,
        -Right, (Up - Right).Normalized(), (-Up - Right).Normalized(), Vector2.Zero,
        Right, (Up + Right).Normalized(), (Right - Up).Normalized(), Vector2.Zero,
        Right, Vector2.Zero, Vector2.Zero, Vector2.Zero,
    ];

    /// <summary>Whether fingers control the hero, instead of keys and the mouse.</summary>
    internal static bool ReadsFingers { get; set; } = OperatingSystem.IsAndroid() || OperatingSystem.IsIOS();

    /// <summary>Whether the last press on the screen took the joystick. Its release then clicks nothing.</summary>
    public bool TookPress { get; private set; }

    /// <summary>Called during a pause, too, in which a press elsewhere still clicks into the world.</summary>
    private void ForgetLastPress()
    {
        foreach (var touch in Input.Touches)
            if (touch.Phase == TouchPhase.Began) TookPress = false;
    }

    private void ReadInput()
    {
        if (ViewTree.UICamera is { IsRunning: false })
        {
            // The interface is hidden, as during a movie.
            _TouchType = TouchExtMode.None;
        }
        else if (FindRefusalTip() is { } tip)
        {
            _TouchType = TouchExtMode.None;
            if (HasInput()) QuickTips.ShowQuickTipsToLua(tip);
        }
        else if (ReadsFingers)
        {
            ReadFingers();
        }
        else if (!ReadKeys())
        {
            ReadMouse();
        }
    }

    /// <summary>The tip that explains why the player can't control the hero now; null if the player can.</summary>
    private static string? FindRefusalTip() =>
        ScenesManager.Instance.fightType == FightType.FIGHT_TYPE_JUNIOR_SPECIAL ? "FAKE_FIGHT_MOVE"
        : EntityManager.Instance.EntityRole is { Following: true } ? "IN_TEAM_MEMBER_NOT_MOVE"
        : null;

    /// <summary>Whether the player tried to control the hero in this frame.</summary>
    private bool HasInput()
    {
        foreach (var touch in Input.Touches)
            if (touch.Phase == TouchPhase.Began && Takes(touch.Position)) return true;
        return !ReadsFingers && Array.Exists(DirectionKeys, Input.WasPressed);
    }

    private void ReadFingers()
    {
        foreach (var touch in Input.Touches)
        {
            if (touch.Phase == TouchPhase.Ended) continue;
            if (_TouchType == TouchExtMode.Finger && touch.Id == _TouchFingerId)
            {
                Pull(touch.Position);
                return;
            }
            if (_TouchType != TouchExtMode.None || !Takes(touch.Position)) continue;
            _TouchFingerId = touch.Id;
            Hold(TouchExtMode.Finger, touch.Position);
            return;
        }
        _TouchType = TouchExtMode.None;
    }

    /// <summary>False if the pressed keys give no direction.</summary>
    private bool ReadKeys()
    {
        var sum = 0;
        for (var i = 0; i < DirectionKeys.Length; i++)
            if (Input.IsDown(DirectionKeys[i])) sum |= 1 << i;
        if (KeyDirections[sum] == Vector2.Zero)
        {
            if (_TouchType != TouchExtMode.Mouse) _TouchType = TouchExtMode.None;
            return false;
        }
        (_TouchType, _JoystickDirection) = (TouchExtMode.Keyboard, KeyDirections[sum]);
        _JoystickPosition = settings.joystickPostion;
        _JoystickThumbPosition = _JoystickDirection * settings.joystickThumbRadius;
        return true;
    }

    private void ReadMouse()
    {
        if (!IsMouseDown(out var mouse)) _TouchType = TouchExtMode.None;
        else if (_TouchType == TouchExtMode.Mouse) Pull(mouse.Position);
        else if (mouse.Phase == TouchPhase.Began && Takes(mouse.Position)) Hold(TouchExtMode.Mouse, mouse.Position);
    }

    private static bool IsMouseDown(out Touch mouse)
    {
        foreach (var touch in Input.Touches)
        {
            if (touch.Id != Input.MouseId) continue;
            mouse = touch;
            return touch.Phase != TouchPhase.Ended;
        }
        mouse = default;
        return false;
    }

    /// <summary>Whether a press takes the joystick: it must be near it, and on no other element of the interface.</summary>
    private bool Takes(Vector2 position)
    {
        if (position.X > settings.joystickArea.X || position.Y >= settings.joystickArea.Y) return false;
        var pressed = UiEvents.FindAt(position);
        return pressed is null || pressed == _JoystickImage?.Object || pressed == _JoystickThumbImage?.Object;
    }

    private void Hold(TouchExtMode mode, Vector2 position)
    {
        (_TouchType, TookPress) = (mode, true);
        // The whole base stays within the joystick's area.
        _JoystickPosition = Vector2.Clamp(position, _JoystickHalfSize, settings.joystickArea - _JoystickHalfSize);
        Pull(position);
    }

    private void Pull(Vector2 position)
    {
        var offset = position - _JoystickPosition;
        _JoystickDirection = offset.Normalized();
        var radius = settings.joystickThumbRadius;
        _JoystickThumbPosition = offset.Length() <= radius ? offset : _JoystickDirection * radius;
    }
}
