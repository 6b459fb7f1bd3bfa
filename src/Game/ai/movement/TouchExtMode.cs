namespace MORV.InputExt;

/// <summary>What holds the joystick.</summary>
public enum TouchExtMode
{
    None,
    Finger,
    Mouse,
    Keyboard,
}
