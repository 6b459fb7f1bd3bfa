namespace MORV.InputExt;

/// <summary>The input that holds the joystick.</summary>
public enum TouchExtMode
{
    None,
    Finger,
    Mouse,
    Keyboard,
}
