/// <summary>
/// The screen size that the interface is made for, and the place of the joystick on it. Lengths are in screen units.
/// </summary>
public sealed class GameSettings : Singleton<GameSettings>
{
    public Vector2 standradScreenSize { get; } = new(1334, 750);

    /// <summary>The centre of the joystick while it isn't touched.</summary>
    public Vector2 joystickPostion { get; } = new(170, 160);

    /// <summary>The area in which a finger takes the joystick, from the screen's lower left corner.</summary>
    public Vector2 joystickArea { get; } = new(340, 300);

    /// <summary>How far the thumb can move from the centre of the joystick's base.</summary>
    public float joystickThumbRadius { get; } = 128;

    public float joystickUnTouchAlpha { get; } = 0.7f;

    public float joystickTouchAlpha { get; } = 1;

    public float joystickThumbUnTouchAlpha { get; } = 0.7f;

    public float joystickThumbTouchAlpha { get; } = 1;

    public float screenWidthScale => Screen.PixelWidth / standradScreenSize.X;

    public float screenHeightScale => Screen.PixelHeight / standradScreenSize.Y;
}
