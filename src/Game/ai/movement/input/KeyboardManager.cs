namespace MORV.InputExt;

/// <summary>
/// A component for keys that replace two joysticks. It reads nothing: <see cref="JoystickManager"/> reads the hero's keys.
/// </summary>
public sealed class KeyboardManager : Component;
