/// <summary>The screen that the interface is made for, and where the joystick lies on it. Lengths are screen units.</summary>
public sealed class GameSettings : Singleton<GameSettings>
{
    public Vector2 standradScreenSize { get; } = new(1334, 750);

    /// <summary>The middle of the stick's ring while it isn't touched.</summary>
    public Vector2 joystickPostion { get; } = new(170, 160);

    /// <summary>From the screen's lower left corner: where a finger takes the joystick.</summary>
    public Vector2 joystickArea { get; } = new(340, 300);

    /// <summary>How far the thumb gets from the base's middle.</summary>
    public float joystickThumbRadius { get; } = 128;

    public float joystickUnTouchAlpha { get; } = 0.7f;

    public float joystickTouchAlpha { get; } = 1;

    public float joystickThumbUnTouchAlpha { get; } = 0.7f;

    public float joystickThumbTouchAlpha { get; } = 1;

    public float screenWidthScale => Screen.PixelWidth / standradScreenSize.X;

    public float screenHeightScale => Screen.PixelHeight / standradScreenSize.Y;
}
