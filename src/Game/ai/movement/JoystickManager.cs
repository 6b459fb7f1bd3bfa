namespace MORV.InputExt;

/// <summary>
/// The joystick at the lower left, and the keys that replace it. While it is held, the hero moves in one of sixteen
/// directions relative to the camera.
/// </summary>
public sealed partial class JoystickManager : SingletonComponent<JoystickManager>
{
    private const string JoyStickName = "Joystick";
    private const float DegreesOfStep = 22.5f;

    private readonly GameSettings settings = GameSettings.Instance;
    private UiRect? _JoystickTransform;
    private UiImage? _JoystickImage;
    private UiRect? _JoystickThumbTransform;
    private UiImage? _JoystickThumbImage;
    private Vector2 _JoystickHalfSize;

    private TouchExtMode _TouchType;
    private int _TouchFingerId;

    /// <summary>Of length 1, or zero while the joystick is held at its centre.</summary>
    private Vector2 _JoystickDirection;
    private Vector2 _JoystickPosition;
    private Vector2 _JoystickThumbPosition;

    /// <summary>Whether the joystick neither reads input nor moves the hero.</summary>
    public bool Pause { get; set; }

    /// <summary>The angle of the camera that follows the hero, even while another camera is active.</summary>
    private static float CameraYaw => CameraSmoothManager.GetInstance()?.Follow.cameraHorAngle ?? 0;

    protected override void OnStart()
    {
        if (World.Find(JoyStickName) is not { } stick) return;
        (_JoystickTransform, _JoystickImage) = (stick.Rect, stick.Get<UiImage>());
        if (stick.Find("Thumb") is { } thumb) (_JoystickThumbTransform, _JoystickThumbImage) = (thumb.Rect, thumb.Get<UiImage>());
        _JoystickHalfSize = (stick.Rect?.Size ?? Vector2.Zero) * 0.5f;
    }

    protected override void OnStep()
    {
        ForgetLastPress();
        if (Pause)
        {
            // A release during a pause must not be missed.
            if (_TouchType == TouchExtMode.Mouse && !IsMouseDown(out _)) _TouchType = TouchExtMode.None;
            return;
        }
        ReadInput();
        Show();
        if (EntityManager.Instance.EntityRole is { } hero) MoveHero(hero);
    }

    /// <summary>
    /// The joystick is hidden with the interface, as by a showcase. Otherwise the hero would walk on until it is back.
    /// </summary>
    protected override void OnDisable()
    {
        if (!Pause && EntityManager.Instance.EntityRole is { } hero) Stop(hero);
    }

    private void Show()
    {
        var isHeld = _TouchType != TouchExtMode.None;
        if (isHeld)
        {
            FightMainUI.Instance.StopHang();
            FightMainUI.Instance.SetNextSkillId(-1);
        }
        Place(_JoystickTransform, _JoystickImage, isHeld ? _JoystickPosition : settings.joystickPostion,
            isHeld ? settings.joystickTouchAlpha : settings.joystickUnTouchAlpha);
        Place(_JoystickThumbTransform, _JoystickThumbImage, isHeld ? _JoystickThumbPosition : Vector2.Zero,
            isHeld ? settings.joystickThumbTouchAlpha : settings.joystickThumbUnTouchAlpha);
    }

    private static void Place(UiRect? rect, UiImage? image, Vector2 position, float alpha)
    {
        if (rect.Exists() && rect.AnchoredPosition != position) rect.AnchoredPosition = position;
        if (image.Exists() && image.Color.A != alpha) image.Color = image.Color with { A = alpha };
    }

    private void MoveHero(EntityRole hero)
    {
        if (_TouchType == TouchExtMode.None || _JoystickDirection == Vector2.Zero
            || CTimerManager.GetInstance() is { isPause: true })
        {
            Stop(hero);
            return;
        }
        var (sin, cos) = MathF.SinCos(NearestAngle(_JoystickDirection) * Space.DegreesToRadians);
        // Pushing the joystick up makes a flying hero rise, and a walking hero move away from the camera.
        var direction = hero.IsFlying ? new Vector3(cos, sin, 0) : new Vector3(cos, 0, sin);
        direction = Vector3.Transform(direction, Space.FromAngles(0, CameraYaw, 0)).Normalized();
        if (hero.IsFlying) hero.FlyTo(direction);
        else MoveManager.RoleMoveToDir(direction);
    }

    private static void Stop(EntityRole hero)
    {
        if (hero.IsFlying) hero.StopFly();
        else hero.StopMove();
    }

    /// <summary>The angle in degrees from the screen's right towards its top, rounded to sixteen steps.</summary>
    private static float NearestAngle(Vector2 direction)
    {
        var angle = MathF.Acos(Math.Clamp(direction.X, -1, 1)) * Space.RadiansToDegrees;
        var nearest = MathF.Round(angle / DegreesOfStep) * DegreesOfStep;
        return direction.Y < 0 ? 360 - nearest : nearest;
    }
}
